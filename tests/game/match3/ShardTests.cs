/*
 * Drops a burst of three pieces onto a static body and counts which of them report a collision,
 * first with a callback and then, after Clear, without one.
 */
using Zentro;
using Zentro.Effects;

namespace Gemtide.Game.Tests.Match3;

public sealed class ShardTests
{
    [Fact]
    public void Pieces_pass_through_each_other_at_first_and_report_collisions_to_their_own_burst_only() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var scheduler = new CoroutineCore();
        var ground = new SceneObject("ground").Add<Body2D>();
        (ground.IsStatic, ground.Radius, ground.Transform.Position) = (true, 50, new Vector3(0, -52, 0));
        var burst = new SceneObject("burst").Add<PhysicParticles>();
        var piece = new SceneObject("piece", burst.Transform).Add<Body2D>();
        piece.Radius = 0.1f;
        piece.Object.Add<Collision2DEvent>();
        burst.particleInfos = [new() { transform = piece.Transform, count = 3 }];
        (burst.lifetime, burst.initialSpeedY) = (new(2), new(0));
        HashSet<PhysicParticles.Particle> struck = [];

        burst.Callback(new(Vector2.Zero, (_, particle) => struck.Add(particle)));
        burst.Play(scheduler);
        Step(15);
        // The pieces start at the same spot, yet they must not strike each other.
        Assert.Empty(struck);
        Step(120);
        Assert.Equal((3, false), (struck.Count, burst.IsPlaying()));

        struck.Clear();
        burst.Clear();
        burst.Play(scheduler);
        Step(120);
        // Clear also removes the callback, so the second burst reports nothing here.
        Assert.Empty(struck);

        // The burst runs on its own scheduler, which the host does not advance, so each frame
        // updates both.
        void Step(int frames)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                host.Step();
                scheduler.Update(CoroutineCore.Loop.Update);
            }
        }
    });
}

/*
 * Drops a ball from a height of 3 onto a fixed body at the origin and lets one second pass.
 * Contacts sits on the ball's object and records each phase it is told of, so the heights and the
 * phases together show whether the ball bounced, passed through a trigger or met nothing.
 */
namespace Gemtide.Engine.Tests;

public sealed class PhysicsTests
{
    [Theory]
    [InlineData(false, false, true, "Enter Exit")]
    [InlineData(true, false, false, "Enter Stay Exit")]
    [InlineData(false, true, false, "")]
    public void A_falling_body_bounces_off_a_fixed_one_unless_that_is_a_trigger_or_ignored(
        bool isTrigger, bool ignored, bool bounces, string heard)
    {
        using var host = new TestHost();
        var ground = new SceneObject("ground").Add<Body2D>();
        (ground.IsStatic, ground.IsTrigger) = (true, isTrigger);
        var ball = new SceneObject("ball").Add<Body2D>();
        ball.Transform.Position = new Vector3(0, 3, 0);
        var contacts = ball.Object.Add<Contacts>();
        Physics2D.IgnoreCollision(ball, ground, ignored);

        host.Pass(1);

        Assert.Equal(bounces, ball.Transform.Position.Y > 1);
        // Distinct folds the repeated Stay of a slow passage into one, so the result doesn't
        // depend on the number of steps.
        Assert.Equal(heard, string.Join(" ", contacts.Phases.Distinct()));
        Assert.Equal(Vector3.Zero, ground.Transform.Position);
    }

    sealed class Contacts : Component, IContact2D
    {
        public List<ContactPhase> Phases { get; } = [];

        public void OnContact(Collision2D collision, ContactPhase phase, bool isTrigger) => Phases.Add(phase);
    }
}

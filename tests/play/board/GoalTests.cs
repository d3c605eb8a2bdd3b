using Zentro;
using Zentro.Effects;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

/// <summary>The live board has neither goals nor flying effects, so they are added to it here.</summary>
public sealed class GoalTests
{
    const int Red = 2;

    [Fact]
    public void Goals_and_a_move_limit_count_what_a_move_did() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r...y", "rr.....");
        var container = new SceneObject("goals").Add<LevelGoalContainer>();
        container.counter = new SceneObject("counter", container.Transform).Add<LevelGoalCounter>();
        container.counter.Object.Add<Label>();
        container.counter.Object.SetActive(false);
        game.Gameplay.score.stars = new LevelStars { First = 1, Second = 3, Third = 100_000 };
        (LevelGoal Goal, bool IsReached)[] goals =
        [
            (new ColorCollectionGoal { colorInfo = ItemColorInfo.ByID(Red), count = 2 }, true),
            (new ColorCollectionGoal { colorInfo = ItemColorInfo.ByID(7), count = 5 }, false),
            (new ContentCollectionGoal { contentID = "Chip", all = true }, false),
            (new CombinationsGoal { count = 1 }, true),
            (new StarGoal { starCount = 2 }, true),
            (new StarGoal { starCount = 4 }, false),
        ];
        foreach (var (goal, _) in goals)
            game.Field.AddContent(goal);
        var limit = new LevelMovements { movesLeft = 2 };
        game.Field.space.AddItem(limit);
        Assert.DoesNotContain(goals, entry => entry.Goal.IsComplete());

        game.PlayMove(new int2(2, 1), new int2(2, 0));
        game.Step(2);

        Assert.All(goals, entry => Assert.Equal(entry.IsReached, entry.Goal.IsComplete()));
        var plain = game.ShownBoard().Sum(row => row.Count(id => id <= 5));
        Assert.Equal(["v", "5", $"{plain}", "v", "v", "2"], container.GetAllInChildren<Label>().Skip(1).Select(label => label.Text));
        Assert.Equal(1, limit.movesLeft);
        Assert.Empty(game.Errors);
    });

    [Theory]
    [InlineData(typeof(FlyEffectInfo))]
    [InlineData(typeof(TransitionEffectInfo))]
    [InlineData(typeof(NodeEffectTag))]
    [InlineData(typeof(FeedLineEffectTag))]
    public void A_travelling_effect_arrives_once_exactly_on_its_target_and_ends(Type kind)
    {
        var name = kind.Name;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start();
            game.UntilBoard();
            var template = AssetManager.GetPrefab("RainbowSparkle")!;
            template.Add(Types.Named(name)!);
            template.Add<Zentro.Shapes.ZLine2D>();
            foreach (var parked in Reserve.AllByReference(template.Get<EffectBody>()!).ToList())
                parked.Object.DestroyNow();

            var (start, target) = (new Vector2(1, 1), new Vector2(4, 5));
            var arrivals = new List<Vector2>();
            Effect? effect = null;
            void Arrive() => arrivals.Add(effect!.position);
            effect = Effect.Emit(
                game.Field, template.Name, start,
                new FlyEffectLogicProvider.Callback(null, Slot.Offset, Arrive, () => target),
                new TransitionEffectLogicProvider.Callback(null, Arrive, target),
                new EffectVectorProvider(target),
                new CompleteCallback(Arrive));
            game.Until(() => !effect!.IsAlive(), 20);

            Assert.Equal(0, Vector2.Distance(name == nameof(FeedLineEffectTag) ? start : target, Assert.Single(arrivals)), 0.001f);
            Assert.Empty(game.Errors);
        });
    }
}

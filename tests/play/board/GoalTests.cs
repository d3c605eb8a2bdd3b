/*
 * Covers level goals, move limits and the effects that fly to a target. NewContainer builds the
 * panel in which goals show their counters, and Extend alters an effect's template before the game
 * takes copies from it. The tests then play a move, or emit an effect directly, and compare the
 * goals' state, the label texts and the places of arrival.
 */
using Zentro;
using Zentro.Effects;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

/// <summary>The server's board has neither goals nor flying effects, so these tests add them to it.</summary>
public sealed class GoalTests
{
    /// <summary>
    /// An id for ItemColorInfo, not a symbol number: in the letters of Boards, r has the index 3.
    /// </summary>
    const int Red = 2;

    [Fact]
    public void Goals_and_a_move_limit_count_what_a_move_did() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r...y", "rr.....");
        var container = NewContainer();
        // A single match earns two stars but is far from the third. So the goal of two stars is
        // reached, and the goal of four still lacks 2.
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
        // Ids 1 to 5 are the plain chips, and specials start at 6. The goal that wants all chips
        // must show how many plain ones are left.
        var plain = game.ShownBoard().Sum(row => row.Count(id => id <= 5));
        // Reached goals show a v, the others what is missing. The first label belongs to the
        // hidden template counter and is skipped.
        Assert.Equal(["v", "5", $"{plain}", "v", "v", "2"], container.GetAllInChildren<Label>().Skip(1).Select(label => label.Text));
        Assert.Equal(1, limit.movesLeft);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_collected_chip_counts_on_arrival_and_a_lost_flight_holds_no_page() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("..r...y", "rr.....");
        var container = NewContainer();
        container.counter.Object.Add<Image>();
        container.Transform.Position = new Vector3(2, 5, 0);
        var goal = new ColorCollectionGoal { colorInfo = ItemColorInfo.ByID(Red), collectingEffect = "RainbowSparkle" };
        // Gives the sparkle a flight. This has to happen before the move, because existing copies
        // wouldn't have it.
        Extend("RainbowSparkle").Add<TransitionEffectInfo>();
        game.Field.AddContent(goal);
        // The template counter comes first among the children, so the last one is the goal's own.
        var counter = container.GetAllInChildren<LevelGoalCounter>()[^1];
        counter.iconRenderers = [counter.Get<Image>()!];
        List<Effect> flights = [];
        game.Field.space.onAddItem += item => flights.AddRange(item is Effect { bodyName: "RainbowSparkle" } flight ? [flight] : []);

        game.Swap(new int2(2, 1), new int2(2, 0));
        game.Until(() => flights.Count == 3);
        Assert.Equal(0, goal.collected);
        // Three red chips take off, and one flight is killed on its way. The goal then counts the
        // 2 that arrive, and UntilBoard below succeeds only if the lost one doesn't block the
        // board.
        flights[0].Kill();
        game.Until(() => !flights.Exists(flight => flight.IsAlive()));

        Assert.Equal(2, goal.collected);
        Assert.Equal(new Vector2(2, 5), flights[1].position);
        game.UntilBoard();
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Every_tagged_place_shows_the_moves_left() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var template = Extend("CoinScoreEffect");
        // Extend looks up the EffectBody to find the pooled copies, so it can be removed only
        // after that call.
        template.Get<EffectBody>()!.DestroyNow();
        template.Add<LevelLimitationBody>();
        var places = new SceneObject("places");
        for (var i = 0; i < 2; i++)
        {
            var place = new SceneObject("place", places.Transform).Add<ObjectTag>();
            place.tag = "Field.Limitation";
            place.Add();
        }
        var limit = new LevelMovements { bodyName = template.Name, movesLeft = 7 };

        game.Field.space.AddItem(limit);
        limit.OnMove();
        Assert.Equal(["6", "6"], places.GetAllInChildren<Label>().Select(label => label.Text));

        limit.Kill();
        Assert.Empty(places.GetAllInChildren<Label>());
    });

    [Theory]
    [InlineData(typeof(FlyEffectInfo))]
    [InlineData(typeof(TransitionEffectInfo))]
    [InlineData(typeof(NodeEffectTag))]
    [InlineData(typeof(FeedLineEffectTag))]
    public void A_travelling_effect_arrives_once_exactly_on_its_target_and_ends(Type kind)
    {
        // Only the name goes into the isolated run, where Types.Named looks the type up again.
        var name = kind.Name;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start();
            game.UntilBoard();
            var template = Extend("RainbowSparkle");
            template.Add(Types.Named(name)!);
            template.Add<Zentro.Shapes.ZLine2D>();

            var (start, target) = (new Vector2(1, 1), new Vector2(4, 5));
            var arrivals = new List<Vector2>();
            Effect? effect = null;
            // Reads the effect's position at the moment of arrival. The variable is set when Emit
            // returns, so an arrival during Emit would fail here.
            void Arrive() => arrivals.Add(effect!.position);
            // Every kind gets all the callbacks, and three of them lead to Arrive. Assert.Single
            // below therefore also proves that no second one fires.
            effect = Effect.Emit(
                game.Field, template.Name, start,
                new FlyEffectLogicProvider.Callback(null, Slot.Offset, Arrive, () => target),
                new TransitionEffectLogicProvider.Callback(null, Arrive, target),
                new EffectVectorProvider(target),
                new CompleteCallback(Arrive));
            game.Until(() => !effect!.IsAlive(), 20);

            // The feed line's effect stays at its start, while the other kinds must end on the
            // target.
            Assert.Equal(0, Vector2.Distance(name == nameof(FeedLineEffectTag) ? start : target, Assert.Single(arrivals)), 0.001f);
            Assert.Empty(game.Errors);
        });
    }

    /// <summary>Returns a template that the test can change. Deletes the copies in its pool, which wouldn't have the change.</summary>
    static SceneObject Extend(string name)
    {
        var template = AssetManager.GetPrefab(name)!;
        // ToList collects the copies first, so that destroying them can't disturb the enumeration.
        foreach (var parked in Reserve.AllByReference(template.Get<EffectBody>()!).ToList())
            parked.Object.DestroyNow();
        return template;
    }

    /// <summary>
    /// The counter is an inactive template with a label. Callers make the container before they add
    /// goals, so that the goals find it.
    /// </summary>
    static LevelGoalContainer NewContainer()
    {
        var container = new SceneObject("goals").Add<LevelGoalContainer>();
        container.counter = new SceneObject("counter", container.Transform).Add<LevelGoalCounter>();
        container.counter.Object.Add<Label>();
        container.counter.Object.SetActive(false);
        return container;
    }
}

using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

/// <summary>Contents that a level may use and the live catalogue does not.</summary>
public sealed class SpareContentTests
{
    [Theory]
    [InlineData("r", 3)]
    [InlineData("-", 3 + 3 * 6)]
    [InlineData("*", 61)]
    public void A_colour_bomb_mixes_with_a_chip_a_special_or_its_like(string partner, int destroyed) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("r", "..r", "....r", "o" + partner);
        var field = game.Field;
        var (own, other) = (field.slots.all[int2.zero], field.slots.all[int2.right]);
        own.GetContent<Chip>()!.Kill();
        var bomb = new NodeBomb { symbolType = Vexo.Play.SymbolsType.DiscoBall, MixPriority = -1 };
        field.FillSlot(own, bomb);
        var second = other.GetContent<Chip>()!;
        second.colorInfo = ItemColorInfo.ByID(2);
        var mix = new MixableChipMix { slot = other };
        mix.SetChips(second, bomb);
        var gone = 0;
        field.events.onSlotContentDestroyed += _ => gone++;

        game.Gameplay.NextTask<MatchingTask>();
        field.AddContent(mix);
        game.Until(() => game.Gameplay.GetCurrentTask() is GravityTask);

        Assert.Equal(destroyed, gone);
        Assert.False(bomb.IsAlive() || second.IsAlive() || mix.IsAlive());
    });

    [Fact]
    public void A_weighted_generator_draws_by_weight_until_a_limiter_stops_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var generator = new ExtendedChipGenerator { cases = [Case("Rainbow", 0), Case("SimpleBomb", 1), Case("Chip", 3)] };
        game.Field.AddContent(generator);
        game.Field.AddContent(new ChipLimiter { chipID = "SimpleBomb", count = 1 });
        int Drawn(string id) => Enumerable.Range(0, 1000).Count(_ => generator.GetNextChipInfo()!.ID == id);

        Assert.Equal(0, Drawn("Rainbow"));
        Assert.InRange(Drawn("SimpleBomb"), 180, 320);

        game.Field.events.onGenerate(LevelContent.GetItem<Bomb>()!);
        Assert.Equal(1000, Drawn("Chip"));
    });

    static ExtendedChipGenerator.ECGCase Case(string id, float weight) =>
        new() { info = new ContentInfo(LevelContent.GetItem<Chip>(id)!), weight = weight };
}

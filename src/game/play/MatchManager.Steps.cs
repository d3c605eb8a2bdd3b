using Vexo.App;
using ZMatchThree.Core;
using static Vexo.Play.MatchData;

namespace Vexo.Play;

public sealed partial class MatchManager
{
    static readonly Side[] FormSides = [Side.Top, Side.Right, Side.Bottom, Side.Left];

    List<Step> _stepsData = [];

    /// <summary>One match of a cascade step, with the contents of its cells on each side of the centre, nearest first.</summary>
    public sealed record SolutionData(Slot? centerSlot, Dictionary<Side, List<SlotContent>> sides, long coinsAmount, bool matchReward);

    IEnumerable<GameFeaturesData> Features => _stepsData.SelectMany(step => step.gameFeaturesData);

    Dictionary<int2, Slot>? Slots
    {
        get
        {
            if (_gameplay is null)
                VexoLog.LogError("MatchManager: Missing _gameplay object!");
            return _gameplay?.slots.all;
        }
    }

    public Slot? GetSlotByPosition(int2 position) => Slots?.GetValueOrDefault(position);

    /// <summary>Takes the next step of the cascade off the queue, and returns its matches; null when no step is left.</summary>
    public List<SolutionData>? GetAllSolutionsInCurrentStep()
    {
        if (Data.StepsData is null || !Data.StepsData.TryDequeue(out var step))
            return null;

        List<SolutionData> solutions = [];
        foreach (var feature in step.gameFeaturesData)
        {
            if (GetSlotByCoordinates(feature.locUI) is not { } center)
                continue;

            var isRewarded = feature.reward != GameFeatures.NONE;
            if (feature.form is { Length: 4 } form)
                solutions.Add(new SolutionData(center, ReadForm(center, form), feature.value, isRewarded));
            if (isRewarded)
                Log.Info($"{_className}: REWARDED -> {feature.reward} at {center.coordinate}");
        }

        return solutions;
    }

    /// <summary>Returns the current move's first record of this feature that has not been returned before.</summary>
    public GameFeaturesData? GetGameFeatureData(GameFeatures feature)
    {
        var record = Features.FirstOrDefault(data => data.gameFeature == feature && !data.isInvoked);
        record?.isInvoked = true;
        return record;
    }

    public long GetGameFeatureDataValue(GameFeatures feature) => Features.FirstOrDefault(data => data.gameFeature == feature)?.value ?? 0;

    /// <summary>The mix of two specials. Its name joins both of their names in either order; any rocket is called "Line" there.</summary>
    public static GameFeatures GetMixType(SymbolsType first, SymbolsType second)
    {
        if (Enum.TryParse<GameFeatures>($"{Name(first)}To{Name(second)}", out var mix)
            || Enum.TryParse($"{Name(second)}To{Name(first)}", out mix))
        {
            return mix;
        }

        VexoLog.LogError($"{_className}: No definition of mix chips of types -> {first} & {second}");
        return GameFeatures.NONE;

        static string Name(SymbolsType symbol) => symbol is SymbolsType.LineVertical or SymbolsType.LineHorizontal ? "Line" : $"{symbol}";
    }

    // The server gives a cell as [row, column].
    Slot? GetSlotByCoordinates(IReadOnlyList<int>? cell) => cell is { Count: > 0 } ? GetSlotByPosition(new int2(cell[^1], cell[0])) : null;

    Slot[] GetSlotsByCoordinates(params int[][] cells) => [.. cells.Select(GetSlotByCoordinates).OfType<Slot>().Distinct()];

    Dictionary<Side, List<SlotContent>> ReadForm(Slot center, string form)
    {
        Dictionary<Side, List<SlotContent>> sides = [];
        for (var i = 0; i < Math.Min(FormSides.Length, form.Length); i++)
        {
            var (side, digit) = (FormSides[i], form[i]);
            var contents = sides[side] = [];
            for (var distance = 1; distance <= digit - '0'; distance++)
                if (GetSlotByPosition(center.coordinate + side.ToInt2() * distance)?.GetCurrentContent() is { } content)
                    contents.Add(content);
        }

        return sides;
    }
}

namespace ZMatchThree.Core;

public sealed class ChipGeneratorController : LevelContent
{
    public readonly List<ChipGenerator> generators = [];
    public readonly List<ChipLimiter> limiters = [];

    public override Type GetContentBaseType() => typeof(ChipGeneratorController);

    /// <summary>One pass over all generators; true when any made a chip.</summary>
    public bool Generate()
    {
        var generated = false;
        // By index: an empty column queue resets the board, which takes the generators away in mid-pass.
        for (var i = 0; i < generators.Count; i++)
        {
            var generator = generators[i];
            if (!generator.IsEmpty() || !generator.IsActual() || generator.Generate(generator.GetNext()) is not { } chip)
                continue;

            events.onGenerate(chip);
            generated = true;
        }

        return generated;
    }
}

namespace ZMatchThree.Core;

public sealed class ChipGeneratorController : LevelContent
{
    public readonly List<ChipGenerator> generators = [];
    public readonly List<ChipLimiter> limiters = [];

    public override Type GetContentBaseType() => typeof(ChipGeneratorController);

    /// <summary>Lets each generator create one chip, if its cell is empty. Returns true if any did.</summary>
    public bool Generate()
    {
        var generated = false;
        // Not a foreach loop: if the server's list of new chips is empty, the board is reset, which removes generators during this loop.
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

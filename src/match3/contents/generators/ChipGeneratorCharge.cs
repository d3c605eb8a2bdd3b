/*
 * Works as a queue that is used up from the front. Level data fills it through
 * ChipGeneratorChargeVariable, and GetNext hands out one entry per call until the charge removes
 * itself.
 */
namespace ZMatchThree.Core;

/// <summary>A list of chips. The generator in the same cell creates these first, in this order.</summary>
[SlotTag(ConsoleColor.White, ConsoleColor.DarkGreen)]
public sealed class ChipGeneratorCharge : SlotModifier
{
    public List<ContentInfo> chips = [];

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(ChipGeneratorChargeVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        if (variable is ChipGeneratorChargeVariable given)
            chips = given.chips;
    }

    public ContentInfo? GetNext()
    {
        // Matches a list with at least one entry: [A, B] returns A and leaves [B].
        if (chips is [var next, ..])
        {
            chips.RemoveAt(0);
            return next;
        }

        // Reached on the call after the last chip was handed out, not together with that chip.
        BreakParent();
        Kill();
        return null;
    }
}

public sealed class ChipGeneratorChargeVariable : ContentInfoVariable
{
    public List<ContentInfo> chips = [];

    public override void Serialize(Writer writer) => writer.Write("chipsCharge", chips);

    public override void Deserialize(Reader reader) => chips = [.. reader.ReadCollection<ContentInfo>("chipsCharge").NotNull()];
}

/*
 * Picks chips by weight among the cases that the limiters currently allow. The cases come from the
 * level data through ECGCasesVariable, and GetNextChipInfo rechecks them for each draw. The
 * falling side, updated when the slot calculates its falling, turns the generator and stretches
 * its slot rect towards the side where chips enter.
 */
namespace ZMatchThree.Core;

/// <summary>
/// A generator that draws each new chip from a weighted list. Pictures beside its cell show the chips of the list, except plain ones.
/// </summary>
[SlotTag(ConsoleColor.Yellow, ConsoleColor.Black)]
public sealed class ExtendedChipGenerator : ChipGenerator, ISlotRectModifier
{
    public List<ECGCase> cases = [];

    Side orientationSide;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(ECGCasesVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        if (variable is ECGCasesVariable given)
            cases = given.value;
    }

    public override ContentInfo? GetNextChipInfo()
    {
        // A case stays enabled only if all limiters allow its chip. With no limiters or no
        // controller, all cases are enabled.
        foreach (var entry in cases)
            entry.enabled = controller?.limiters.TrueForAll(limiter => limiter.IsAllowed(entry.info.Reference)) ?? true;

        var possible = cases.FindAll(entry => entry.enabled && entry.weight > 0);
        // With null, Generate creates no chip, so the cell stays empty for now.
        if (possible.Count == 0)
            return null;

        var draw = random.Range(0f, possible.Sum(entry => entry.weight));
        // Subtracts weights until the draw is used up. With weights 1 and 3 and a draw of 2.5, the
        // first leaves 1.5 and the second -1.5, so the second case is chosen.
        return possible.Find(entry => (draw -= entry.weight) <= 0)?.info;
    }

    public override SpaceObject? EmitBody()
    {
        // The heaviest cases come first, so if there are more sprites than renderers, the lightest
        // go without a picture. Default chips, other contents and missing icons drop out as null.
        var sprites = cases
            .OrderByDescending(entry => entry.weight)
            .Select(entry => entry.info.Reference is Chip { IsDefault: false } chip ? AssetManager.GetAsset<Sprite>(chip.miniIcon) : null)
            .OfType<Sprite>()
            .ToArray();
        // With nothing to show, the body isn't even created.
        if (sprites.Length == 0 || base.EmitBody() is not { } emitted)
            return null;

        foreach (var (i, picture) in emitted.Transform.Find("Icons").GetAllInChildren<SpriteRenderer>().Index())
        {
            picture.Object.SetActive(i < sprites.Length);
            if (i >= sprites.Length)
                continue;

            picture.Sprite = sprites[i];
            if (picture.Transform is not UiRect rect)
                continue;

            // Spreads the pictures evenly over the width: three stand at 0, 0.5 and 1. A single
            // one is centred, which also avoids dividing by zero.
            rect.AnchorMin = rect.AnchorMax = new Vector2(sprites.Length == 1 ? 0.5f : i / (sprites.Length - 1f), 0);
            rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
        }

        return emitted;
    }

    public override void OnChangeSlot()
    {
        base.OnChangeSlot();
        slotModule.Slot()!.onCalculateFallingSlot += Orient;
    }

    public Rect ModifySlotRect(Rect rect)
    {
        if (!orientationSide.IsStraight())
            return rect;

        // The point one slot offset against the falling direction. Taking the minimum and maximum
        // with it only ever enlarges the rect.
        var reach = position - orientationSide.ToVector2() * Slot.Offset;
        var min = Vector2.Min(rect.Min, reach);
        return new Rect(min, Vector2.Max(rect.Max, reach) - min);
    }

    void Orient()
    {
        orientationSide = FallingSide();
        // Turns are measured from 270 degrees: a side at 270 gives 0, one at 180 gives -90.
        direction = orientationSide == Side.Null ? 0 : orientationSide.ToAngle() - 270;
    }

    [SerializeShort]
    public sealed class ECGCase : ISerializable
    {
        public float weight = 1;
        public ContentInfo info = new();
        /// <summary>
        /// Not saved, because GetNextChipInfo sets it again before each draw.
        /// </summary>
        public bool enabled = true;

        public void Serialize(Writer writer)
        {
            writer.Write("info", info);
            writer.Write("weight", weight);
        }

        public void Deserialize(Reader reader)
        {
            reader.Deserialize("info", info);
            reader.Read("weight", ref weight);
        }
    }
}

public sealed class ECGCasesVariable : ContentInfoVariable
{
    public List<ExtendedChipGenerator.ECGCase> value = [];

    public override void Serialize(Writer writer) => writer.Write("ECGCases", value);

    public override void Deserialize(Reader reader) =>
        value = [.. reader.ReadCollection<ExtendedChipGenerator.ECGCase>("ECGCases").NotNull()];
}

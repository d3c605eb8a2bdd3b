/*
 * Builds a level's board and creates contents from their prototypes. BuildStage runs BuildSteps,
 * which yields after each cell so that the work can be spread over frames. The order matters:
 * AddRules sets gameplay and slots, then the cells are created, filled and baked, and only then
 * are extensions added. The referee is called between these steps, and decides at the end whether
 * the board is shown.
 */
using System.Collections;
using Vexo.Play;

namespace ZMatchThree.Core;

public sealed partial class Field
{
    const float buildSecondsPerFrame = 0.025f;

    /// <summary>Raised when the gameplay of a field has been created, but only if the field shows the server's board.</summary>
    public static event Action<LevelGameplay>? OnCreatedLevelGameplayEvent;

    public static void Announce(LevelGameplay gameplay) => OnCreatedLevelGameplayEvent?.Invoke(gameplay);

    /// <summary>A new copy of the prototype with this ID, or null if no prototype of this class has the ID.</summary>
    public static T? GetContent<T>(string objectName) where T : LevelContent => LevelContent.GetItem<T>(objectName)?.Clone();

    public static SlotContent? CreateSlotContentByType(SymbolsType symbolType)
    {
        var content = GetContent<SlotContent>(ContentID(symbolType));
        if (content is null)
            Referee.Report($"{nameof(Field)}: Can't create symbol of type {symbolType}!");
        // The colours share the ID "Chip", so the ID alone doesn't tell the copy which symbol it
        // stands for.
        content?.symbolType = symbolType;
        return content;
    }

    public static SlotContent? CreateSlotContentByType(GameFeatures gameFeature)
    {
        // The two enums are matched by name, so a feature without a namesake in SymbolsType ends
        // in a report and null.
        if (Enum.TryParse<SymbolsType>(gameFeature.ToString(), out var symbolType))
            return CreateSlotContentByType(symbolType);

        Referee.Report($"{nameof(Field)}: Could not parse type of -> {gameFeature} into type of -> {nameof(SymbolsType)}");
        return null;
    }

    /// <summary>The symbol whose content has this ID, or NONE. For "Chip", the ID that all colours share, it is the first colour.</summary>
    public static SymbolsType SymbolOf(string contentID) =>
        Enum.GetValues<SymbolsType>().FirstOrDefault(symbol => ContentID(symbol) == contentID, SymbolsType.NONE);

    /// <summary>
    /// The first case is a numeric range, so a new colour must lie between Green and Purple in the
    /// enum. A symbol that isn't listed uses its own name as ID.
    /// </summary>
    static string ContentID(SymbolsType symbolType) => symbolType switch
    {
        >= SymbolsType.Green and <= SymbolsType.Purple => "Chip",
        SymbolsType.InvisibleChip => MatchManagerConstants.INVISIBLE_CHIP,
        SymbolsType.DiscoBall => MatchManagerConstants.DISCO_BOMB,
        SymbolsType.LineVertical => MatchManagerConstants.VERTICAL_BOMB,
        SymbolsType.LineHorizontal => MatchManagerConstants.HORIZONTAL_BOMB,
        SymbolsType.Bomb => MatchManagerConstants.SIMPLE_BOMB,
        SymbolsType.Steal => MatchManagerConstants.STEAL_PACK,
        SymbolsType.Attack => MatchManagerConstants.ATTACK_PACK,
        SymbolsType.Shield => MatchManagerConstants.SHIELD_PACK,
        SymbolsType.FreeMove => MatchManagerConstants.FREE_MOVE_PACK,
        SymbolsType.Claw => MatchManagerConstants.CLAW_PACK,
        _ => $"{symbolType}",
    };

    public IEnumerator BuildStage() => BuildSteps().Complete(new DelayedAccess(buildSecondsPerFrame));

    IEnumerator BuildSteps()
    {
        // The root stays hidden so that a half-built board isn't seen while the steps are spread
        // over frames.
        ToggleRootObject(false);
        AddRules();

        foreach (var slotInfo in level.slots)
        {
            CreateSlot(slotInfo);
            yield return null;
        }

        referee.Deal(level);
        // Filling waits until all cells exist, because a content may look up another cell, as
        // Teleport does with its target.
        foreach (var slotInfo in level.slots)
        {
            FillSlot(slots.all[slotInfo.coordinate], slotInfo);
            yield return null;
        }

        slots.FirstBake();
        foreach (var extension in level.extensions)
        {
            if (extension.Emit() is { } content)
                AddContent(content);
            yield return null;
        }

        space.clickables.SetCoordinateSystem(root);
        ToggleRootObject(!referee.IsBoardCovered);
    }

    void AddRules()
    {
        var script = space.context.GetArgument<LevelScriptBase>()!;
        fieldContext.SetArgument(script);

        var colorSettings = script.colorSettings?.Clone() ?? throw new InvalidDataException($"The level {script} has no colour settings");
        // The settings and the palette are cloned so that this field works on copies of its own.
        // The script may leave the palette null, so the default is filled in before Initialize.
        colorSettings.colorPalette = (colorSettings.colorPalette ?? LevelContent.storage.GetDefault<ItemColorPalette>())!.Clone();
        colorSettings.Initialize();
        fieldContext.SetArgument(colorSettings);
        AddContent(colorSettings.colorPalette);

        gameplay = Require<LevelGameplay>(level.gamePlay);
        AddContent(gameplay);
        referee.Adopt(gameplay);
        slots = gameplay.slots;

        AddContent(Require<ChipPhysic>(level.physic));
        AddContent(new ChipGeneratorController());
    }

    static T Require<T>(string ID) where T : LevelContent =>
        GetContent<T>(ID) ?? throw new InvalidDataException($"The catalogue has no {typeof(T).Name} '{ID}'");

    public Slot CreateSlot(SlotInfo slotInfo)
    {
        var slot = new Slot { coordinate = slotInfo.coordinate, position = Slot.CenterOf(slotInfo.coordinate) };
        slots.all.Add(slot.coordinate, slot);
        AddContent(slot);
        return slot;
    }

    public void FillSlot(Slot slot, SlotInfo slotInfo)
    {
        foreach (var info in slotInfo.Content())
        {
            // Emit is reached only if the reference is a SlotContent, so other kinds are skipped
            // without creating a copy.
            if (info.Reference is not SlotContent prototype || info.Emit() is not SlotContent content)
                continue;

            referee.Dress(content, prototype);
            FillSlot(slot, content);
        }
    }

    public void FillSlot(Slot slot, SlotContent slotContent)
    {
        // The position comes first because AddContent applies the transform. The content joins the
        // field before the cell, because OnChangeSlot of contents such as Teleport uses field.
        slotContent.position = slot.position;
        AddContent(slotContent);
        referee.Identify(slotContent, slot);
        slot.AddContent(slotContent);
    }
}

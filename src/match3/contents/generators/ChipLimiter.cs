/*
 * Keeps a running count of the chips with one ID and answers whether another may be created. The
 * count is taken afresh from the board when a gravity task starts, and raised by one for each
 * matching chip generated after that. The limiter registers with the ChipGeneratorController,
 * where generators find it and ask IsAllowed.
 */
namespace ZMatchThree.Core;

/// <summary>
/// Limits how many chips with a certain ID lie on the board. Only <see cref="ExtendedChipGenerator"/> respects the limit.
/// </summary>
public sealed class ChipLimiter : LevelExtension
{
    public string? chipID;
    public int count;

    int currentCount;
    ChipGeneratorController? controller;

    public override IEnumerable<Type> GetVariblesTypes() => [.. base.GetVariblesTypes(), typeof(ContentIDVariable), typeof(CountVariable)];

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        if (variable is ContentIDVariable content)
            chipID = content.id;
        else if (variable is CountVariable limit)
            count = limit.value;
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        events.onStartTask += OnStartTask;
        events.onGenerate += OnGenerate;
        controller = context.Get<ChipGeneratorController>();
        controller?.limiters.Add(this);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        events.onStartTask -= OnStartTask;
        events.onGenerate -= OnGenerate;
        controller?.limiters.Remove(this);
    }

    /// <summary>
    /// Content with another ID passes regardless of the count. With a limit of 3, a matching chip
    /// is allowed at 2 and refused at 3.
    /// </summary>
    public bool IsAllowed(LevelContent? content) => content?.ID != chipID || currentCount < count;

    void OnStartTask(LevelGameplay.Task task)
    {
        // The recount drops chips that have left the board since the last one, as OnGenerate only
        // adds. Chips in invisible slots don't count.
        if (task is GravityTask)
            currentCount = field.slots.all.Values.Count(slot => slot.visible && slot.GetContent<Chip>() is { } chip && chip.ID == chipID);
    }

    void OnGenerate(Chip chip)
    {
        // Keeps the count right between recounts, so the next generator in the same pass already
        // sees this chip.
        if (chip.ID == chipID)
            currentCount++;
    }
}

public sealed class ContentIDVariable : ContentInfoVariable
{
    public string? id;

    public override void Serialize(Writer writer) => writer.Write("id", id);

    public override void Deserialize(Reader reader) => reader.Read("id", ref id);
}

using System.Collections;
using Vexo.App;

namespace ZMatchThree.Core;

/// <summary>Builds a field from its level record and the server's board, shows it and starts it.</summary>
public sealed class BuildLevelNode : ActionNode
{
    public Level level = new();
    public Field? field;

    public static event Action<Field>? OnCreatedFieldEvent;

    public override string IconName => "LevelIcon";

    public override IEnumerable<object>? OnPortPulled(Port sourcePort, Port targetPort) => targetPort == outputPort ? [field!] : [];

    public override IEnumerator Logic(object[] args)
    {
        if (field)
            yield break;

        if (LiveField(args) is { } previous)
        {
            yield return previous.gameplay?.WaitForTask<WaitTask>(task => !task.HasMove);
            yield return Removing(previous);
        }

        // The board is missing while a request for it is under way.
        while (DataLayer.Instance.BoardData is null)
            yield return null;
        if (DataLayer.Instance.BoardData.boardUI is not [[_, ..] firstRow, ..] rows)
            throw new InvalidDataException("The server's board has no cells");

        var space = context.GetArgument<PuzzleSpace>()!;
        var built = field = new Field(CutToBoard(new int2(firstRow.Count, rows.Count)), space);
        OnCreatedFieldEvent?.Invoke(built);
        space.AddItem(built);
        yield return built.BuildStage();

        space.scriptEvents.onPlayerAttention();
        built.events.onLevelCreated();
        while (Page.GetCurrent()?.ID != LevelPages.Field)
            yield return null;
        yield return built.Showing();

        built.events.onLevelFailed = OnLevelFail;
        Push(outputPort, built);
        built.Start();
        UIRefresh.Invoke();
    }

    /// <summary>A copy of the level with the size of the server's board. New chips enter through the top row only.</summary>
    Level CutToBoard(int2 size)
    {
        // Copying leaves out the cells beyond the size.
        var copy = new Level
        {
            size = size,
            gamePlay = level.gamePlay,
            physic = level.physic,
            randomSeed = level.randomSeed,
            layers = level.layers,
            slots = level.slots,
            extensions = level.extensions,
        }.Clone();
        foreach (var slot in copy.slots)
        {
            slot.RemoveContent(info => info.Reference is ChipGenerator);
            if (slot.coordinate.Y == size.Y - 1)
                slot.AddContent(new DefaultChipGenerator());
        }
        return copy;
    }

    void OnLevelFail()
    {
        if (field)
            Removing(field).Run(Scheduler);
        Page.Get(LevelPages.Failed)?.Show();
    }

    static IEnumerator Removing(Field field) => field.Hiding().ContinueWith(field.Kill);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("level", level);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        level = reader.Read<Level>("level") ?? level;
    }
}

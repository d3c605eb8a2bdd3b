using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Builds a field from the layout in this node, shows it and starts it.</summary>
public sealed class BuildLevelNode : ActionNode
{
    public Level level = new();
    public Field? field;

    /// <summary>Raised when a field has been created, but only if it shows the server's board.</summary>
    public static event Action<Field>? OnCreatedFieldEvent;

    public override string IconName => "LevelIcon";

    public static void Announce(Field field) => OnCreatedFieldEvent?.Invoke(field);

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

        var space = context.GetArgument<PuzzleSpace>()!;
        var referee = space.referee;
        while (referee.IsBoardMissing)
            yield return null;

        var built = field = new Field(referee.LayOut(level), space, referee);
        referee.Adopt(built);
        space.AddItem(built);
        yield return built.BuildStage();

        FieldBooster.FillBoosterLists(built);
        space.scriptEvents.onPlayerAttention();
        built.events.onLevelCreated();
        while (Page.GetCurrent()?.ID != LevelPages.Field || Page.IsAnimating)
        {
            // The field stays invisible until its page is open, or it would be seen behind other pages.
            built.root.LocalScale = Vector3.Zero;
            yield return null;
        }

        yield return built.Showing();

        built.events.onLevelFailed = OnLevelFail;
        Push(outputPort, built);
        LevelDebug.Offer(built);
        built.Start();
        UIRefresh.Invoke();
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

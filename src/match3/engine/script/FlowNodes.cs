/*
 * Entry points and waiting steps of a level script. The entry nodes push their output without a
 * trigger, either when the script is launched or when a registered field raises onLevelStart. The
 * waiting nodes share one Logic, which takes the live field, runs the routine from the subclass
 * and then passes the same field on. Without a live field nothing is pushed.
 */
using System.Collections;

namespace ZMatchThree.Core;

public class OnLaunchNode : LevelScriptNode
{
    public readonly Port outputPort = new(0, "Output", Port.Info.Output, Side.Bottom);

    public override string IconName => "Exception";

    public override IEnumerable GetPorts() => new[] { outputPort };

    public override void OnLauch() => Push(outputPort);
}

public sealed class LevelStartNode : OnLaunchNode;

public sealed class OnFieldStartNode : FieldEventNode
{
    /// <summary>
    /// The base class registers a live field only once, so passing the same field again doesn't
    /// push the output twice.
    /// </summary>
    public override void RegisterEvent(Field field) => field.events.onLevelStart += () => Push(outputPort, field);
}

/// <summary>Waits until something has happened on a field, then passes the field on to the next node.</summary>
public abstract class WaitNode : ActionNode
{
    protected abstract IEnumerator Waiting(Field field);

    public override IEnumerator Logic(object[] args)
    {
        if (LiveField(args) is not { } field)
            yield break;

        yield return Waiting(field);
        Push(outputPort, field);
    }
}

public sealed class WaitGoalsReachedNode : WaitNode
{
    protected override IEnumerator Waiting(Field field) => new WaitWhile(() => !field.gameplay.IsLevelComplete());
}

public sealed class WaitTaskNode : WaitNode
{
    public static IEnumerator Wait(Field field) => field.gameplay.WaitForTask<WaitTask>();

    protected override IEnumerator Waiting(Field field) => Wait(field);
}

public sealed class WaitTurnNode : WaitNode
{
    public int turnsCount = 1;

    /// <summary>
    /// Counts down with each onMoveSuccess, so 2 turns end after the second successful move, and 0
    /// or less ends without waiting. Count changes the parameter and not turnsCount, so each run of
    /// the node starts from the full number.
    /// </summary>
    public static IEnumerator Wait(int turns, Field field)
    {
        if (!field)
            yield break;

        void Count() => turns--;

        field.events.onMoveSuccess += Count;
        while (turns > 0)
            yield return null;
        // Unsubscribed once the count is used up, so later moves don't call Count any more.
        field.events.onMoveSuccess -= Count;
    }

    protected override IEnumerator Waiting(Field field) => Wait(turnsCount, field);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("count", turnsCount);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("count", ref turnsCount);
    }
}

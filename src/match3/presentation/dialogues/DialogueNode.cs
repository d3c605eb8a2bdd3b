using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Dialogues;

/// <summary>
/// One step of a conversation. All its instructions start at the same time; what has to come later belongs in the next node.
/// </summary>
public sealed class DialogueNode : ActionNode, ILocalizedLevelScriptNode
{
    public List<Instruction> instructions = [];

    public override string IconName => "Speech";

    public override IEnumerator Logic(object[] args)
    {
        var field = args.OfType<Field>().FirstOrDefault();
        if (instructions.Count > 0 && (context.Contains<Dialogue>() || !IsEnding(field)))
            yield return Performing(field);
        Push(outputPort, field!);
    }

    public IEnumerable<string> GetLocalizationKeys(LevelScriptBase level) =>
        instructions.SelectMany(instruction => instruction.GetLocalizationKeys()).Select(level.GetFullLocalizationKey);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("instructions", instructions);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        instructions = [.. reader.ReadCollection<Instruction>("instructions").NotNull()];
    }

    // When no moves are left, the level is about to end, and a conversation that began now would lie behind the pages that follow.
    static bool IsEnding(Field? field) => field && !field.gameplay.IsLevelComplete() && !field.gameplay.AllowToMove();

    IEnumerator Performing(Field? field)
    {
        var space = context.GetArgument<PuzzleSpace>()!;
        if (context.Get<Dialogue>() is not { } dialogue)
            space.AddItem(dialogue = new Dialogue());
        space.scriptEvents.onPlayerAttention();
        if (field)
            yield return WaitTaskNode.Wait(field);
        while (dialogue.IsActing)
            yield return null;

        using (dialogue.Act())
            yield return instructions.Select(instruction => instruction.Logic(dialogue)).NotNull().Parallel();
        dialogue.Release();
    }
}

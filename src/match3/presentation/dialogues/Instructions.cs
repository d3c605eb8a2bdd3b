/*
 * Describes the steps of a conversation as data that can be saved, each of which becomes a call on
 * the Dialogue. DialogueNode asks every instruction for its routine through Logic and runs the
 * routines in parallel, so instructions of one node can't rely on each other's results. Reading
 * has to use the same names as writing.
 */
using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Dialogues;

public abstract class Instruction : ISerializable
{
    /// <summary>
    /// Null means that there is nothing to wait for, as when no bubble is open; DialogueNode drops
    /// such results.
    /// </summary>
    public abstract IEnumerator? Logic(Dialogue dialogue);

    public abstract string GetShortDetails();

    public virtual IEnumerable<string> GetLocalizationKeys() => [];

    public virtual void Serialize(Writer writer) { }

    public virtual void Deserialize(Reader reader) { }

    public override string ToString() => GetShortDetails();
}

public sealed class TapToContinueInstruction : Instruction
{
    public override IEnumerator Logic(Dialogue dialogue) => dialogue.TapToContinue();

    public override string GetShortDetails() => "Tap To Continue";
}

public sealed class HideBubbleInstruction : Instruction
{
    public override IEnumerator? Logic(Dialogue dialogue) => dialogue.HideBubble();

    public override string GetShortDetails() => "Hide Bubble";
}

public sealed class ClearInstruction : Instruction
{
    public override IEnumerator Logic(Dialogue dialogue)
    {
        yield return dialogue.HideBubble();
        // The bubble is already gone here, so the characters leave together without hiding it
        // again. A side where nobody stands ends at once.
        yield return Enum.GetValues<Dialogue.Side>().Select(dialogue.Hide).Parallel();
    }

    public override string GetShortDetails() => "Clear";
}

/// <summary>
/// A subclass with data of its own must call the base versions of Serialize and Deserialize, or the
/// side is lost.
/// </summary>
public abstract class CharacterInstruction : Instruction
{
    public Dialogue.Side side;

    public override void Serialize(Writer writer) => writer.Write("side", side);

    public override void Deserialize(Reader reader) => reader.Read("side", ref side);
}

public sealed class CharacterShowInstruction : CharacterInstruction
{
    /// <summary>
    /// A name without a prefab empties the side.
    /// </summary>
    public string? characterName;

    public override IEnumerator Logic(Dialogue dialogue) => dialogue.Show(side, characterName);

    public override string GetShortDetails() => $"Show {characterName} ({side})";

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("characterName", characterName);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("characterName", ref characterName);
    }
}

public sealed class CharacterHideInstruction : CharacterInstruction
{
    public override IEnumerator Logic(Dialogue dialogue) => dialogue.Hide(side);

    public override string GetShortDetails() => $"Hide ({side})";
}

public sealed class SayInstruction : CharacterInstruction
{
    const int CaptionLength = 12;

    public bool localized;
    public string localizationKey = "";
    public string text = "";

    /// <summary>
    /// The stored key is short and gets its full form from the level script, just as in
    /// DialogueNode.GetLocalizationKeys. A localized text therefore needs a LevelScriptBase in the
    /// dialogue's context.
    /// </summary>
    public override IEnumerator Logic(Dialogue dialogue) => dialogue.Say(
        side, localized ? dialogue.context.GetArgument<LevelScriptBase>()!.GetFullLocalizationKey(localizationKey).localized() : text);

    /// <summary>
    /// Braces mark a key: "intro" on the left gives "Say Left: {intro}". They count towards the
    /// caption's length.
    /// </summary>
    public override string GetShortDetails() => $"Say {side}: {(localized ? $"{{{localizationKey}}}" : text).Ellipsis(CaptionLength)}";

    public override IEnumerable<string> GetLocalizationKeys() => localized ? [localizationKey] : [];

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("localized", localized);
        // Only the value in use is saved, so the other one doesn't survive saving and loading.
        writer.Write(localized ? "localizationKey" : "text", localized ? localizationKey : text);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        // Must be read first, because it decides which of the two names is looked up.
        reader.Read("localized", ref localized);
        if (localized)
            localizationKey = reader.Read<string>("localizationKey") ?? "";
        else
            text = reader.Read<string>("text") ?? "";
    }
}

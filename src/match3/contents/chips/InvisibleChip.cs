using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Replaces a chip that has to disappear without going off, as when two rainbow bombs clear the board.</summary>
public sealed class InvisibleChip : Chip, IDestroyable, IShuffled
{
    string? _overlayID;

    public int scoreReward { get; set; }

    public override bool IsIndestructible => true;

    bool IDestroyable.destroying => false;

    public IEnumerator Destroying()
    {
        yield return null;
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("overlay", _overlayID);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("overlay", ref _overlayID);
    }
}

using System.Collections;
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

[Flags]
public enum BombActivationType
{
    Default = 0,
    DoubleTap = 1,
    Swap = 2,
}

/// <summary>A special chip: it goes off when it is destroyed.</summary>
public abstract class BombChipBase : Chip, IDestroyable
{
    public BombActivationType activationType;
    public string? overlayID;
    public Slot? swapTarget;

    public int scoreReward { get; set; }

    // A bomb that was hit waits for the server's answer. Otherwise players with a slow connection would see and hear its blast long before
    // chips disappear.
    protected override bool IsReadyToGo => !this.field.referee.IsAnswerMissing;

    public static BombChipBase[] Prototypes(List<string> IDs) => [.. storage.Items<BombChipBase>().Where(bomb => IDs.Contains(bomb.ID))];

    /// <summary>Replaces the chip in a cell by a copy of this bomb. The copy takes the colour of that chip.</summary>
    public BombChipBase PlaceCopy(Slot slot)
    {
        var copy = this.Clone();
        copy.emitType = EmitType.Script;
        if (slot.GetCurrentColor() is { type: ItemColor.Known } color)
            copy.SetupVariable(new ColoredVariable { info = color });
        slot.Replace(copy);
        copy.lcAnimator.PlayClip("Landing");
        return copy;
    }

    public IEnumerator Destroying() => Exploding();

    public abstract IEnumerator Exploding();

    /// <summary>Plays the animation of a match that turns into this bomb.</summary>
    public void Form()
    {
        lcAnimator.StopAllImmediate();
        lcAnimator.PlayClip("Forming");
        Effect.Emit(field, "SpecialForming", position, new RepaintEffectLogicProvider.Callback(colorInfo));
    }

    public override void OnSelect()
    {
        if (body)
            body.Transform.Find("Prompt")?.Object.SetActive(field.referee.IsDoubleTapAllowed);
        base.OnSelect();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("overlay", overlayID);
        writer.Write("activationType", activationType);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("overlay", ref overlayID);
        reader.Read("activationType", ref activationType);
    }

    /// <summary>Takes the next record about a special of this kind from the server's answer, and shows its coins.</summary>
    protected GameFeaturesData? ClaimCoins()
    {
        var record = field.referee.Claim(Enum.Parse<GameFeatures>($"{SymbolType}"));
        ShowCoinsEffect(record?.value ?? 0);
        return record;
    }
}

/// <summary>A bomb with a pattern of cells that it hits.</summary>
public abstract class BombChip<THit> : BombChipBase where THit : BombHitBase, new()
{
    public readonly THit hit = new();

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("hit", hit);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("hit", hit);
    }
}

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

    // Else a slow server's player would see and hear the blast long before it takes any chip.
    protected override bool IsReadyToGo => !this.field.referee.IsAnswerMissing;

    /// <summary>The catalogue's bombs with these IDs, in its order.</summary>
    public static BombChipBase[] Prototypes(List<string> IDs) => [.. storage.Items<BombChipBase>().Where(bomb => IDs.Contains(bomb.ID))];

    /// <summary>A copy of this bomb takes the place and the colour of a cell's chip.</summary>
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

    /// <summary>Shows how the match that earned this bomb turns into it.</summary>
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

    /// <summary>Takes the move's next record of this special, which is called like its symbol, and shows its coins.</summary>
    protected GameFeaturesData? ClaimCoins()
    {
        var record = field.referee.Claim(Enum.Parse<GameFeatures>($"{SymbolType}"));
        ShowCoinsEffect(record?.value ?? 0);
        return record;
    }
}

/// <summary>A bomb that stores the pattern which it hits.</summary>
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

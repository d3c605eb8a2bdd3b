/*
 * Shows a symbol type and an amount on a chip, through the CardPackIcons of its body.
 * SetContentData passes on the type and the amount of fitting data. The type can be set once, and
 * stays until OnRemoveFromSpace clears it. Destroying plays no clip and ends after one step.
 */
using System.Collections;
using Feature.CardPack;
using Vexo.Play;

namespace ZMatchThree.Core;

/// <summary>A card pack, which gives its reward when a chip beside it is removed.</summary>
public sealed class CardPack : Chip, IDestroyable, IShuffled
{
    string? _overlayID;
    bool _isInit;

    public int scoreReward { get; set; }

    public override bool IsIndestructible => true;

    /// <summary>
    /// Callers that ask through IDestroyable get false. The inherited member of the same name,
    /// which the falling code reads, is not changed by this.
    /// </summary>
    bool IDestroyable.destroying => false;

    public IEnumerator Destroying()
    {
        yield return null;
    }

    public override void SetContentData(object? data)
    {
        // Both ends of the range are included. Null or other data is ignored before the base class
        // sees it.
        if (data is not SymbolData { Type: >= SymbolsType.Steal and <= SymbolsType.Claw } pack)
            return;

        base.SetContentData(pack);
        SetCardPackType(pack.Type);
        SetCardPackAmount(pack.Amount);
    }

    public void SetCardPackType(SymbolsType type)
    {
        // A later call changes nothing while the pack is in use. The amount has no such guard and
        // can still be updated.
        if (_isInit)
            return;

        _isInit = true;
        SetSymbolType(type);
        body.Get<CardPackIcons>()?.ToggleCardPackIconByType(type, field.referee);
    }

    public override void SetIconAlpha(float alpha) => body.Get<CardPackIcons>()?.SetAlpha(alpha);

    public void SetCardPackAmount(int? amount) => body.Get<CardPackIcons>()?.SetCardPackValue(amount);

    public override void OnRemoveFromSpace(Space space)
    {
        SetSymbolType(SymbolsType.NONE);
        _isInit = false;
        base.OnRemoveFromSpace(space);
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

/// <summary>The animation clips of the popup that shows a collected card pack.</summary>
public static class CardPackConstants
{
    public const string CLAW_PACK_ENCOUNTER = "LuckyCardExperiencePopup_Encounter";
    public const string CLAW_PACK_COLLECT = "LuckyCardExperiencePopup_Collect";
    public const string VISIBLE_PACK_ENCOUNTER = "CardExperiencePopup_Encounter";
    public const string VISIBLE_PACK_COLLECT = "CardExperiencePopup_Collect";
    public const string CARD_PACK_OUTRO = "CardExperiencePopup_Collect";
}

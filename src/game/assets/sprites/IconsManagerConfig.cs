/*
 * Holds the built-in sprites and mission icons, and picks one by prize, symbol, chest type or
 * index. IconsManager passes its requests on to here. The lists are read by position, so the order
 * of their entries must match the numbers in the lookup methods. A list lookup that ends in
 * Missing logs an error and returns null, while plain getters return an empty field as null
 * without logging.
 */
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Assets;

public sealed class IconsManagerConfig : DataAsset
{
    const string _className = "IconsManagerConfig";

    Sprite? _movesSprite, _shieldSprite, _popsicleSprite, _pickAxeSprite, _clawSprite, _cardsSprite, _winFrenzoSprite, _coinFrenzoSprite;
    Sprite? _collectedStarSprite, _unCollectedStarSprite;
    Sprite? _defaultAvatar, _botAvatar;
    Sprite? _betButtonSprite, _maxBetSprite, _winFrenzoBetSprite;
    Sprite? _regularRainbowSprite, _premiumRainbowSprite;
    /// <summary>
    /// Ordered by discount: 10, 25 and 50 percent at positions 0 to 2, and position 3 for any other
    /// value. GetBuildFrenzoSprite indexes the list directly, so a missing entry throws instead of
    /// giving null.
    /// </summary>
    List<Sprite> _buildFrenzoSprites = [];
    /// <summary>
    /// Chests and card decks are ordered like CardDeckType, starting with Brown. Card packs follow
    /// the positions listed in GetCardPackSprite.
    /// </summary>
    Sprite[] _coinsSprites = [], _chestsSprites = [], _cardDeckSprites = [], _cardPackSprites = [];
    List<MissionIconObject> _missionIconObjects = [];

    sealed record MissionIconObject([property: ListKey] SymbolsType symbolType, SceneObject iconObject);

    public Sprite? GetMovesSprite() => _movesSprite;
    public Sprite? GetShieldSprite() => _shieldSprite;
    public Sprite? GetPopsicleSprite() => _popsicleSprite;
    public Sprite? GetPickAxeSprite() => _pickAxeSprite;
    public Sprite? GetClawSprite() => _clawSprite;
    public Sprite? GetCollectedStarSprite() => _collectedStarSprite;
    public Sprite? GetUnCollectedStarSprite() => _unCollectedStarSprite;
    public Sprite? GetCardsSprite() => _cardsSprite;
    public Sprite? GetWinFrenzoSprite() => _winFrenzoSprite;
    public Sprite? GetCoinFrenzoSprite() => _coinFrenzoSprite;
    public Sprite? GetBetSprite() => _betButtonSprite;
    public Sprite? GetMaxBetSprite() => _maxBetSprite;
    public Sprite? GetWinFrenzoBetSprite() => _winFrenzoBetSprite;
    public Sprite? GetDefaultAvatar() => _defaultAvatar;
    public Sprite? GetBotAvatar() => _botAvatar;
    public Sprite? GetWheelSprite(bool isUpgrade) => isUpgrade ? _premiumRainbowSprite : _regularRainbowSprite;

    /// <summary>
    /// An index that is negative or past the end gives null instead of throwing, and is then logged
    /// just like an empty slot.
    /// </summary>
    public Sprite? GetCoinsSprite(int index) =>
        _coinsSprites.ElementAtOrDefault(index) ?? Missing($"Can't get CoinsSprite for index -> {index}!");

    /// <param name="typeId">The discount on buildings in percent.</param>
    public Sprite GetBuildFrenzoSprite(int typeId) => _buildFrenzoSprites[typeId switch { 10 => 0, 25 => 1, 50 => 2, _ => 3 }];

    /// <summary>
    /// Subtracting Brown makes the type a position: Brown is 0 and the next value is 1. A type
    /// below Brown gives a negative position, which ends in Missing.
    /// </summary>
    public Sprite? GetChestSprite(CardDeckType type) =>
        _chestsSprites.ElementAtOrDefault(type - CardDeckType.Brown)
        ?? Missing($"Error getting chest sprite for rarity of type -> {type}!");

    public Sprite? GetCardDeckSprite(CardDeckType type) =>
        _cardDeckSprites.ElementAtOrDefault(type - CardDeckType.Brown)
        ?? Missing($"Error getting card deck sprite for card deck of type -> {type}!");

    /// <summary>
    /// Card decks and wheels are chosen by other fields of the message, so they must be handled
    /// before the general overload, which knows only the type and the discount.
    /// </summary>
    public Sprite? GetAvailablePrizeSprite(Message message) => message.giftType switch
    {
        AvailablePrizes.CardDeck => GetCardDeckSprite(message.envelopeId),
        AvailablePrizes.RainbowWheel => GetWheelSprite(message.isUpgrade),
        var type => GetAvailablePrizeSprite(type, message.buildingPercentageDiscount),
    };

    /// <summary>
    /// The typeID matters only for BuildFrenzo, where it is the discount. CardDeck and RainbowWheel
    /// have no case here and would throw, so prizes of these types must come in through the Message
    /// overload.
    /// </summary>
    public Sprite? GetAvailablePrizeSprite(AvailablePrizes availablePrizeType, int typeID)
    {
        switch (availablePrizeType)
        {
            case AvailablePrizes.Coins:
                return GetCoinsSprite(0);
            case AvailablePrizes.ExtraMoves:
                return _movesSprite;
            case AvailablePrizes.Shield:
                return _shieldSprite;
            case AvailablePrizes.Claw:
                return _clawSprite;
            case AvailablePrizes.PickAxe:
                return _pickAxeSprite;
            case AvailablePrizes.Popsicle:
                return _popsicleSprite;
            case AvailablePrizes.WinFrenzo:
                return _winFrenzoSprite;
            case AvailablePrizes.CoinFrenzo:
                return _coinFrenzoSprite;
            case AvailablePrizes.BuildFrenzo:
                return GetBuildFrenzoSprite(typeID);
        }
        // Reached only by types without a case. All are logged, but NONE returns null while any
        // other type throws, so a new prize type needs its own case above.
        Missing($"Error getting sprite for AvailablePrize type -> {availablePrizeType}");
        return availablePrizeType == AvailablePrizes.NONE ? null : throw new ArgumentOutOfRangeException(nameof(availablePrizeType));
    }

    /// <summary>
    /// Maps the prize to its position in _cardPackSprites. Steal has two pictures, at 0 and 7,
    /// chosen by the steal type that DataLayer holds at the time of the call. The value -1 matches
    /// no position, so unknown types end in Missing.
    /// </summary>
    public Sprite? GetCardPackSprite(AvailablePrizes type) => _cardPackSprites.ElementAtOrDefault(type switch
    {
        AvailablePrizes.Steal => DataLayer.Instance.GetStealType() switch { StealType.Regular => 0, StealType.Vault => 7, _ => -1 },
        AvailablePrizes.Attack => 1,
        AvailablePrizes.Shield => 2,
        AvailablePrizes.ExtraMoves => 3,
        AvailablePrizes.Claw => 4,
        AvailablePrizes.Coins => 5,
        AvailablePrizes.PickAxe => 6,
        _ => -1,
    }) ?? Missing($"Error getting sprite for CardPack type -> {type}");

    /// <summary>
    /// Translates the symbol into a prize so that the positions are kept in one place: FreeMove
    /// becomes ExtraMoves, which is position 3.
    /// </summary>
    public Sprite? GetCardPackSprite(SymbolsType symbol) => symbol switch
    {
        SymbolsType.Steal => GetCardPackSprite(AvailablePrizes.Steal),
        SymbolsType.Attack => GetCardPackSprite(AvailablePrizes.Attack),
        SymbolsType.Shield => GetCardPackSprite(AvailablePrizes.Shield),
        SymbolsType.FreeMove => GetCardPackSprite(AvailablePrizes.ExtraMoves),
        SymbolsType.Claw => GetCardPackSprite(AvailablePrizes.Claw),
        _ => Missing($"Error getting sprite for CardPack type -> {symbol}"),
    };

    /// <summary>
    /// Returns the stored object itself for the first entry with this symbol, or null after logging
    /// if there is none.
    /// </summary>
    public SceneObject? GetMissionIconObject(SymbolsType symbolType)
    {
        var icon = _missionIconObjects.Find(each => each.symbolType == symbolType);
        if (icon == null)
            Missing($"Error getting {nameof(MissionIconObject)} for Mission of symbol type -> {symbolType}!");
        return icon?.iconObject;
    }

    /// <summary>
    /// Returns null as a Sprite so that it can stand after ?? or in a switch arm, logging only when
    /// the lookup has failed.
    /// </summary>
    static Sprite? Missing(string message)
    {
        VexoLog.LogError($"{_className}: {message}");
        return null;
    }
}

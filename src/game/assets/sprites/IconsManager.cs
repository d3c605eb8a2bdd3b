/*
 * Gives the rest of the game one place to ask for built-in pictures. The getters pass the request
 * on to the IconsManagerConfig held by the shared instance, so its null results and exceptions
 * reach the caller unchanged. Only the frames of the chest animation are found here, by loading
 * them from a resources folder. The instance and its config must exist before the first lookup.
 */
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Assets;

/// <summary>Knows the built-in picture for each kind of prize, card pack and so on. The sprites are shared: never destroy one.</summary>
public sealed class IconsManager : VexoMonoton<IconsManager>
{
    const string _className = "IconsManager";
    const string CHEST_TEXTURE_PACKER = "Tier@TexturePacker_ChestOpeningExperience";
    const string CHEST_TEXTURES_FOLDER_PATH = "Textures/ChestsTextures";

    IconsManagerConfig _config = null!;

    static IconsManagerConfig Config => Instance._config;

    public static Sprite? GetAvailablePrizeSprite(Message message) => Config.GetAvailablePrizeSprite(message);
    public static Sprite? GetCoinsSprite(int index) => Config.GetCoinsSprite(index);
    public static Sprite? GetDefaultAvatar() => Config.GetDefaultAvatar();
    public static Sprite? GetBotAvatar() => Config.GetBotAvatar();
    public static Sprite? GetWheelPrizeSprite(bool isPremiumWheel) => Config.GetWheelSprite(isPremiumWheel);
    public static Sprite? GetPickaxeSprite() => Config.GetPickAxeSprite();
    public static Sprite? GetCollectedStarSprite() => Config.GetCollectedStarSprite();
    public static Sprite? GetUnCollectedStarSprite() => Config.GetUnCollectedStarSprite();
    public static Sprite? GetCardsSprite() => Config.GetCardsSprite();
    public static Sprite? GetCardPackSprite(AvailablePrizes type) => Config.GetCardPackSprite(type);
    public static Sprite? GetCardPackSprite(SymbolsType symbol) => Config.GetCardPackSprite(symbol);
    public static SceneObject? GetMissionIconObject(SymbolsType symbol) => Config.GetMissionIconObject(symbol);
    public static Sprite? GetChestSprite(CardDeckType type) => Config.GetChestSprite(type);
    public Sprite? GetBetSprite() => _config.GetBetSprite();
    public Sprite? GetMaxBetSprite() => _config.GetMaxBetSprite();
    public Sprite? GetWinFrenzoBetSprite() => _config.GetWinFrenzoBetSprite();

    /// <summary>The sprites from which the animation of an opening chest is made.</summary>
    public static Sprite[] GetChestSpriteArray(CardDeckType type)
    {
        // A type outside the range from Brown to Black has no folder to load, so it is logged and
        // Brown is used instead. NONE differs from other bad values only in the message.
        if (type is < CardDeckType.Brown or > CardDeckType.Black)
        {
            VexoLog.LogError(type == CardDeckType.NONE
                ? $"{_className}: Error chest rarity not set! getting default option!"
                : $"{_className}: Error getting chest Texture2D for rarity of type -> {type}!");
            type = CardDeckType.Brown;
        }
        // The @ in the folder name is replaced by the number of the type: the number 2 gives
        // Textures/ChestsTextures/Tier2TexturePacker_ChestOpeningExperience/. Renumbering
        // CardDeckType therefore requires renaming the folders.
        return [.. Resources.LoadAll<Sprite>($"{CHEST_TEXTURES_FOLDER_PATH}/{CHEST_TEXTURE_PACKER.Replace("@", $"{(int)type}")}/")];
    }
}

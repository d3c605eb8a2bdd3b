using PlayerData = Feature.Location.PlayerData;

namespace Vexo.Assets;

public static class PlayerPictures
{
    static readonly Dictionary<Image, PlayerData> Shown = [];

    /// <summary>
    /// Shows the player's picture, and the default picture until it has arrived. The picture stays loaded as long as an image shows it.
    /// </summary>
    public static void ShowPlayer(this Image image, PlayerData? player)
    {
        foreach (var gone in Shown.Keys.Where(other => other == null || ReferenceEquals(other, image)).ToArray())
            Shown.Remove(gone);
        if (player == null)
        {
            image.Sprite = IconsManager.GetDefaultAvatar();
            return;
        }

        Shown[image] = player;
        image.Sprite = ProfileSpritesService.GetProfileSprite(player, Arrive)?.Result;

        // The image may show another player by the time the picture arrives.
        void Arrive(Sprite picture)
        {
            if (image != null && Shown.GetValueOrDefault(image) == player)
                image.Sprite = picture;
        }
    }

    internal static bool IsShown(Sprite? picture) => picture != null && Shown.Keys.Any(image => image != null && image.Sprite == picture);
}

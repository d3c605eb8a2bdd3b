using PlayerData = Feature.Location.PlayerData;

namespace Vexo.Assets;

public static class PlayerPictures
{
    static readonly Dictionary<Image, PlayerData> Shown = [];

    /// <summary>Shows the default picture until the player's own has arrived, and keeps that loaded for as long as it is shown.</summary>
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

        // A row may have been given to another player meanwhile.
        void Arrive(Sprite picture)
        {
            if (image != null && Shown.GetValueOrDefault(image) == player)
                image.Sprite = picture;
        }
    }

    internal static bool IsShown(Sprite? picture) => picture != null && Shown.Keys.Any(image => image != null && image.Sprite == picture);
}

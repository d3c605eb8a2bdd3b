using Vexo.Assets;

namespace Feature.Location;

/// <summary>The marker of a ruin. It shows the attacker's picture, or the template's default picture if the attacker is unknown.</summary>
public sealed class LocationFixButton : Component
{
    Image _image = null!;

    public void Init(PlayerData? attacker)
    {
        if (attacker != null)
            _image.Sprite = ProfileSpritesService.GetProfileSprite(attacker, sprite => _image.Sprite = sprite)?.Result;
    }
}

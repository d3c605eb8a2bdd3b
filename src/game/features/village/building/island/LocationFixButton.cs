using Vexo.Assets;

namespace Feature.Location;

/// <summary>The marker of a ruin. It shows who did it; the template's default face stands for nobody known.</summary>
public sealed class LocationFixButton : Component
{
    Image _image = null!;

    public void Init(PlayerData? attacker)
    {
        if (attacker != null)
            _image.Sprite = ProfileSpritesService.GetProfileSprite(attacker, sprite => _image.Sprite = sprite)?.Result;
    }
}

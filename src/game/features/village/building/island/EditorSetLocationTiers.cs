using Vexo.App;

namespace Feature.Location;

/// <summary>
/// Hands the island's sprites to its buildings and build buttons, so that the island's template names each sprite only once. Each tier
/// holds the sprites of one building.
/// </summary>
public sealed class EditorSetLocationTiers : Component
{
    Sprite[] _tier1Sprites = [];
    Sprite[] _tier2Sprites = [];
    Sprite[] _tier3Sprites = [];
    Sprite[] _tier4Sprites = [];
    Sprite[] _tier5Sprites = [];
    Sprite[] _ruinSprites = [];
    Sprite _plotSprite = null!;
    Sprite _backgroundSprite = null!;

    public Sprite[]? GetTierSprites(int tier) => tier switch
    {
        1 => _tier1Sprites,
        2 => _tier2Sprites,
        3 => _tier3Sprites,
        4 => _tier4Sprites,
        5 => _tier5Sprites,
        _ => null,
    };

    public void SetStructuresTierSprites()
    {
        if (this.Get<Location>() is not { } location)
        {
            VexoLog.LogError("EditorSetLocationTiers: Missing Location script to set tiers!");
            return;
        }

        foreach (var (index, ruin) in _ruinSprites.Index())
        {
            var stages = GetTierSprites(index + 1)!;
            location.GetStructureByIndex(index).Dress(stages, ruin, _plotSprite);
            foreach (var (icon, sprite) in location.GetLocationUIBuildButtons()[index].GetBuildingIcons().Zip(stages))
                icon.Sprite = sprite;
        }

        location.GetBackgroundImage().Sprite = _backgroundSprite;
    }

    protected override void OnCreated() => SetStructuresTierSprites();
}

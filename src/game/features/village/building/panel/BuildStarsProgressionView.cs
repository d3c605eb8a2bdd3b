/*
 * Paints the stars from left to right; SetDamage has to follow SetStars, which repaints them.
 */
namespace Feature.Location;

/// <summary>Shows a building's level as five stars.</summary>
public sealed class BuildStarsProgressionView : Component
{
    Image[] _stars = [];
    Sprite _emptyStar = null!;
    Sprite _damagedStar = null!;
    Sprite _earnedStar = null!;

    public void SetStars(int currentLevel)
    {
        foreach (var (index, star) in _stars.Index())
            star.Sprite = index < currentLevel ? _earnedStar : _emptyStar;
    }

    /// <summary>
    /// Counts from 0: at level 2 the third star is marked.
    /// </summary>
    public void SetDamage(int currentLevel) => _stars[currentLevel].Sprite = _damagedStar;
}

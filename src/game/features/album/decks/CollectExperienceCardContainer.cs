namespace Feature.CollectionsAlbum;

/// <summary>One card of a deck on its way from the sleeve to its place. The popup's clip moves it.</summary>
public sealed class CollectExperienceCardContainer : Component
{
    CollectionCard _collectionCard = null!;
    SceneObject _back = null!;
    Vector2 _sleeve;
    Vector2 _cell;

    /// <summary>By the number of cards: few are shown large.</summary>
    float[] _scales = [];
    Vector2 _place;
    float _scale;
    bool _hasStars;

    /// <summary>0 in the sleeve, 1 face down at its place, 2 turned over.</summary>
    public float Dealt
    {
        get;
        set
        {
            field = value;
            var (flight, turn) = (Math.Min(value, 1), Math.Max(value - 1, 0));
            var size = flight > 0 ? _scale * float.Lerp(0.55f, 1, flight) * (1 + 0.16f * MathF.Sin(turn * MathF.PI)) : 0;
            Rect.AnchoredPosition = Vector2.Lerp(_sleeve, _place, flight) + new Vector2(0, 140 * MathF.Sin(flight * MathF.PI));
            Transform.LocalAngle = -_place.X / 14 * MathF.Sin(flight * MathF.PI);
            Transform.LocalScale = new Vector3(size * Math.Abs(MathF.Cos(turn * MathF.PI)), size, 1);
            _back.SetActive(turn < 0.5f);
            _collectionCard.Object.SetActive(turn >= 0.5f);
        }
    }

    /// <summary>Up to three cards share a row; more make two rows, the upper one the longer.</summary>
    public void SetCollectionCard(CardData card, int index, int count)
    {
        var (rows, upper) = count <= 3 ? (1, count) : (2, (count + 1) / 2);
        var (row, column, inRow) = index < upper ? (0, index, upper) : (1, index - upper, count - upper);
        _scale = _scales[count - 1];
        _place = new Vector2(column - (inRow - 1) / 2f, (rows - 1) / 2f - row) * _cell * _scale;
        _hasStars = card.starsAdded > 0;
        _collectionCard.Initialize(card);
        Dealt = 0;
    }

    public void FlyStar(Action onLanded)
    {
        if (_hasStars)
            _collectionCard.FlyStar(onLanded);
    }
}

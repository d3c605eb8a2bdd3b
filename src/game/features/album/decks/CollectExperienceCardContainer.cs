namespace Feature.CollectionsAlbum;

/// <summary>
/// One card of a deck. An animation clip moves it from the deck's sleeve to its place in the popup by changing <see cref="Dealt"/>.
/// </summary>
public sealed class CollectExperienceCardContainer : Component
{
    CollectionCard _collectionCard = null!;
    SceneObject _back = null!;
    Vector2 _sleeve;
    Vector2 _cell;

    /// <summary>The scale of the cards in a deck of one card, of two cards, and so on.</summary>
    float[] _scales = [];
    Vector2 _place;
    float _scale;
    bool _hasStars;

    /// <summary>How far the card has come: 0 in the sleeve, 1 at its place and face down, 2 face up.</summary>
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

    /// <summary>
    /// Up to three cards stand in one row. More cards stand in two rows; if their number is odd, the upper row has one more.
    /// </summary>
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

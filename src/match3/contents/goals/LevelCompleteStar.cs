namespace ZMatchThree.Core;

/// <summary>The widget of one of a level's three stars.</summary>
public sealed class LevelCompleteStar : Behaviour
{
    public int number = 1;

    public void No() => Object.Get<ContentAnimator>()?.Rewind("Award");

    public void Award() => ClipComponent.PlayClip(Object, "Award");
}

namespace ZMatchThree.Core;

/// <summary>One of the three stars that show how well a level was played.</summary>
public sealed class LevelCompleteStar : Behaviour
{
    public int number = 1;

    public void No() => Object.Get<ContentAnimator>()?.Rewind("Award");

    public void Award() => ClipComponent.PlayClip(Object, "Award");
}

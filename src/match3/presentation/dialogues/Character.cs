/*
 * Shows a speaker at a place in the scene and a bubble whose arrow points to the speaker's mouth.
 * Dialogue links both to their places and sets the bubble's character. From then on OnUpdate turns
 * and stretches the arrow, until Hide or LoseSpeaker clears the character.
 */
using System.Collections;

namespace Zentro.Dialogues;

public sealed class Character : ContextedBehaviour, IReserved
{
    /// <summary>Names the person. Templates that show one person in different moods have the same ID.</summary>
    public string characterID = "";

    public Transform? speachSource;

    public Transform? parent { get; private set; }

    public void Link(Transform place)
    {
        Transform.SetParent(parent = place, keepWorld: false);
        Transform.Reset();
    }

    public void Rollout() => parent = null;
}

public sealed class SpeachBubble : ContextedBehaviour, IReserved
{
    const float ShortestArrow = 0.1f;

    public Label label = null!;
    public UiRect? arrow;

    /// <summary>The gap between the arrow and the speaker.</summary>
    public float arrowOffset = 10;

    public Character? character;

    /// <summary>
    /// Atan2 gives -180 to 180 degrees, and the shift makes it 0 to 360: a delta of (0, -1) gives
    /// -90, so 270.
    /// </summary>
    public static float GetArrowAngle(Vector3 delta) => (float.RadiansToDegrees(MathF.Atan2(delta.Y, delta.X)) + 360) % 360;

    public void Link(Transform parent)
    {
        Transform.SetParent(parent, keepWorld: false);
        Transform.Reset();
        Rect.FillParent();
    }

    public IEnumerator? Show() => Object.Get<ContentAnimator>()?.PlayAndWait("Show");

    public IEnumerator Hide()
    {
        character = null;
        yield return Object.Get<ContentAnimator>()?.PlayAndWait("Hide");
        Kill();
    }

    public void ApplyArrow(Vector3 delta)
    {
        if (!arrow)
            return;

        // Dividing by the scale turns the world distance into the arrow's own units: 120 at scale
        // 2, less an offset of 10, gives 50.
        var length = delta.Length() / arrow.WorldScale.X - arrowOffset;
        arrow.Object.SetActive(length > ShortestArrow);
        if (!(length > ShortestArrow))
            return;

        arrow.Size = arrow.Size with { X = length };
        arrow.Angle = GetArrowAngle(delta);
    }

    public void LoseSpeaker()
    {
        character = null;
        // With the default offset of 10 a zero delta gives a length of -10, which switches the
        // arrow off.
        ApplyArrow(Vector3.Zero);
    }

    public void Rollout() => LoseSpeaker();

    protected override void OnUpdate()
    {
        if (arrow && character?.speachSource is { } mouth)
            ApplyArrow(mouth.Position - arrow.Position);
    }
}

/*
 * Holds at most one character for each side and a current bubble, and offers coroutines that
 * change them. DialogueNode adds the entity to the space, waits until IsActing is false, claims it
 * with Act, runs its instructions and then calls Release. Characters and bubbles hang below tagged
 * places in the scene, so a new screen size needs Refresh to link them again. The bubble refers to
 * its speaker, so both ways of taking a character away also deal with the bubble.
 */
using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Dialogues;

/// <summary>A conversation in front of the board. It lasts as long as a character is shown, and the board is smaller meanwhile.</summary>
public sealed class Dialogue : GameEntity, IDisposable
{
    public enum Side { Left, Right, LeftBack, RightBack }

    const string ShowClip = "Show";
    const string HideClip = "Hide";
    const string BubblePlace = "Bubble";

    readonly Dictionary<Side, Character> characters = [];
    SpeachBubble? bubble;
    FieldRectController? fieldRectController;

    public bool IsActing { get; private set; }

    static Button? TapButton => Behaviour.GetByID<Button>("Dialogue.TapToContinue");

    public static IEnumerable<Transform> GetParents(string name) => ObjectTag.GetAll($"Character.{name}").Select(place => place.Transform);

    /// <summary>
    /// Several layouts can carry the same tag, so the first place that is active in the hierarchy
    /// counts. The result is null if none is active.
    /// </summary>
    public static Transform? GetParent(string name) => GetParents(name).FirstOrDefault(place => place.Object.ActiveInHierarchy);

    public static Transform? GetParent(Side side) => GetParent(side.ToString());

    /// <summary>
    /// Marks the dialogue as busy until <see cref="Dispose"/> is called. Callers first wait until <see cref="IsActing"/> is false.
    /// </summary>
    public Dialogue Act()
    {
        if (IsActing)
            throw new InvalidOperationException("It already acting!");

        IsActing = true;
        return this;
    }

    public void Dispose() => IsActing = false;

    public void Release()
    {
        // A character who is still standing keeps the dialogue alive for the next node.
        if (characters.Count == 0)
            Kill();
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        EmptyPlaces();
        context.Catch<FieldRectController>(caught =>
        {
            fieldRectController = caught;
            AnimateRects(true).Run(space.coroutine);
        });
        App.onScreenResize += Refresh;
    }

    public override void OnRemoveFromSpace(Space space)
    {
        fieldRectController?.SetMessageState(this, false);
        App.onScreenResize -= Refresh;
        base.OnRemoveFromSpace(space);
        characters.Values.ForEach(character => character.Kill());
        characters.Clear();
        bubble?.Kill();

        // The level may have ended while this button was still shown.
        TapButton?.active = false;
        EmptyPlaces();
    }

    public IEnumerator Show(Side side, string? characterName)
    {
        var template = AssetManager.GetPrefab<Character>(characterName);
        var standing = characters.GetValueOrDefault(side);
        // Another mood of the same person has the same ID, so it replaces the old one without any
        // clip. A different person makes the old one leave first and then enters with a clip.
        // Without a template this is false if somebody stands here, and that character is removed
        // at once.
        var enters = standing is null || (template is not null && template.characterID != standing.characterID);
        if (enters && standing is not null)
            yield return Hide(side);
        Remove(side);
        if (template is null || GetParent(side) is not { } place)
            yield break;

        (characters[side] = AssetManager.Emit(template, context)!).Link(place);
        yield return Page.WaitAnimation();
        if (enters)
            yield return place.Get<ContentAnimator>()?.PlayAndWait(ShowClip);
    }

    public IEnumerator Hide(Side side)
    {
        if (!characters.TryGetValue(side, out var character))
            yield break;

        // The bubble goes first, while its speaker is still in place.
        if (bubble?.character == character)
            yield return HideBubble();
        yield return character.parent.Get<ContentAnimator>()?.PlayAndWait(HideClip);
        Remove(side);
    }

    public IEnumerator Say(Side side, string text)
    {
        // The old bubble has to be gone before the field takes the new one.
        yield return HideBubble();
        if (GetParent(BubblePlace) is not { } place || (bubble = AssetManager.Emit<SpeachBubble>("", context)) is null)
            yield break;

        bubble.Link(place);
        bubble.label.Text = text;
        bubble.character = characters.GetValueOrDefault(side);
        yield return bubble.Show();
    }

    /// <summary>
    /// The field is cleared by the call itself, not by the routine, so a second call returns null.
    /// The caller has to run the returned routine, because only that routine kills the old bubble.
    /// </summary>
    public IEnumerator? HideBubble()
    {
        (var old, bubble) = (bubble, null);
        return old?.Hide();
    }

    public IEnumerator TapToContinue()
    {
        if (TapButton is not { } button)
            yield break;

        var clicked = false;
        var animator = button.Object.Get<ContentAnimator>();
        button.active = true;
        yield return animator?.PlayAndWait(ShowClip);

        // The action is set only after the clip, so taps during the clip don't count.
        button.SetAction(() => clicked = true);
        while (!clicked)
            yield return null;

        button.NoAction();
        yield return animator?.PlayAndWait(HideClip);
        button.active = false;
    }

    public IEnumerator AnimateRects(bool state)
    {
        // Nothing yields between this wait and Act, so no other coroutine can claim the dialogue
        // in between and make Act throw.
        while (IsActing)
            yield return null;

        using (Act())
            yield return fieldRectController?.MakeRoom(this, state);
    }

    /// <summary>Moves the characters and the bubble to their places in the layout that is shown at the current screen size.</summary>
    public void Refresh()
    {
        foreach (var (side, character) in characters)
        {
            if (GetParent(side) is not { } place)
                continue;

            character.Link(place);
            // Jumps to the end of the clip, because the character has already entered and
            // shouldn't do so again.
            place.Get<ContentAnimator>()?.RewindEnd(ShowClip);
        }

        if (GetParent(BubblePlace) is { } bubblePlace)
            bubble?.Link(bubblePlace);
    }

    static void EmptyPlaces()
    {
        // Goes through the places of all layouts, not just the active one, since the screen size
        // may change later.
        foreach (var place in Enum.GetNames<Side>().SelectMany(GetParents))
            place.Get<ContentAnimator>()?.Rewind(ShowClip);
    }

    void Remove(Side side)
    {
        if (!characters.Remove(side, out var character))
            return;

        // Unlike Hide, this plays no clip and leaves the bubble open, so the bubble must stop
        // following a character that is about to be killed.
        if (bubble?.character == character)
            bubble.LoseSpeaker();
        character.Kill();
    }
}

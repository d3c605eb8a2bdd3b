/*
 * Shows a level on the map as a button that can be clicked unless it is locked. A click starts
 * Selecting, which selects the level, links the page's start button to it, shows the page and then
 * awards the stars. LevelButton keeps the state, and LevelButtonBody displays the number and the
 * stars. With a body of another type, the state still changes, but number and stars aren't shown.
 */
using System.Collections;
using ZMatchThree.Core;

namespace ZMatchThree.Seasons;

public sealed class LevelButton(LevelScriptOrdered level) : SpacePhysicalItem, IClickable
{
    const string UnlockClip = "Unlock";
    const string CurrentClip = "Current";

    public readonly LevelScriptOrdered level = level;

    public bool locked { get; private set; }

    public float clickableRadius => 1;

    ContentAnimator? animator => body.Get<ContentAnimator>();

    LevelButtonBody? buttonBody => body as LevelButtonBody;

    int StarCount => level.stars.GetCount(level.BestScore);

    public bool IsAvailableForClick(int mode) => !locked;

    public void OnClick(int mode) => Selecting().Run(space.coroutine);

    public void StartLevel() => PuzzleSpace.TryToStart(level);

    public void Lock()
    {
        locked = true;
        // The start of the unlock clip serves as the locked look, and UnlockFast jumps to its end
        // without playing it.
        animator?.Rewind(UnlockClip);
    }

    public void UnlockFast()
    {
        locked = false;
        animator?.RewindEnd(UnlockClip);
        buttonBody?.SetStars(StarCount);
    }

    public void UnlockCurrent()
    {
        locked = false;
        // The comparison with false also covers a missing animator, and a clip that is already
        // playing isn't started again.
        if (animator?.IsPlaying(CurrentClip) == false)
            animator.Play(CurrentClip);
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        buttonBody?.SetText(level.order.ToString());
        // Switches off stars that the body may still show, because Rollout clears only the text.
        // UnlockFast sets the real count.
        buttonBody?.SetStars(0);
    }

    IEnumerator Selecting()
    {
        var stars = Behaviour.GetAll<LevelCompleteStar>().ToList();
        // Resets all stars before the page appears, because the loop at the end touches only the
        // earned ones.
        stars.ForEach(star => star.No());
        level.OnSelect();
        body.Get<ContentSound>()?.Play("Click");
        // Set at each selection, so that the start button belongs to the level clicked last.
        Behaviour.GetByID<Button>("StartLevel")?.SetAction(StartLevel);
        yield return Page.Get(LevelPages.Selected)?.ShowAndWait();
        // With a StarCount of 2, the stars numbered 1 and 2 are awarded and number 3 stays reset.
        foreach (var star in stars.Where(star => star.number <= StarCount))
            star.Award();
    }
}

public sealed class LevelButtonBody : SpaceObject, IReserved
{
    public SceneObject[] stars = [];

    public void SetText(string text)
    {
        foreach (var label in this.GetAllInChildren<LabelFormat>())
        {
            label["number"] = text;
            label.Refresh();
        }
    }

    public void SetStars(int count)
    {
        // The index starts at 0, so a count of 2 switches on the stars 0 and 1, and a count of 0
        // switches all off.
        foreach (var (index, star) in stars.Index())
            star.SetActive(index < count);
    }

    public void Rollout() => SetText("");
}

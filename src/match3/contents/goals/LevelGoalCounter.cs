/*
 * Supplies the counters of goals and plays their life on the screen. A container hands out an
 * inactive counter if it has one and otherwise copies its template. The counter is then shown,
 * completed and hidden by its goal, and hiding makes it free for the next request.
 */
namespace ZMatchThree.Core;

/// <summary>A place on the screen that shows one counter for each goal.</summary>
public sealed class LevelGoalContainer : Behaviour
{
    public LevelGoalCounter counter = null!;

    readonly List<LevelGoalCounter> counters = [];

    public LevelGoalCounter GetNewCounter()
    {
        // A counter with clips becomes inactive only after its "Hide" clip, so one that is still
        // fading out isn't handed out again.
        if (counters.Find(made => !made.Object.ActiveSelf) is { } free)
            return free;

        var copy = counter.Instantiate(Transform);
        copy.Transform.Reset();
        counters.Add(copy);
        return copy;
    }
}

public sealed class LevelGoalCounter : Behaviour
{
    public Image[] iconRenderers = [];
    public Label label = null!;

    ContentAnimator? Clips => Object.Get<ContentAnimator>();

    public void SetIcon(Sprite? sprite)
    {
        foreach (var image in iconRenderers)
            image.Sprite = sprite;
    }

    public void Rollout()
    {
        label ??= Object.GetInChildren<Label>()!;
        label.Text = "";
        Clips?.Rewind("Complete");
    }

    public void Show()
    {
        // Resetting comes before activation, so the text and the completed look of the last use
        // don't show up again.
        Rollout();
        Object.SetActive(true);
        Clips?.Play("Awake");
    }

    public void Complete()
    {
        if (Clips is { } clips)
            clips.Play("Complete");
        else
            label.Text = "v";
    }

    public void Hide()
    {
        if (Clips is { } clips)
            clips.PlayAndWait("Hide").ContinueWith(() => Object.SetActive(false)).Run();
        else
            Object.SetActive(false);
    }
}

namespace ZMatchThree.Meta;

/// <summary>Shows the player's lives as hearts, and the time until the next life comes.</summary>
public sealed class LifeSystemBar : Behaviour
{
    /// <summary>The first heart, which is copied for the others. Its clip turns an empty heart into a full one.</summary>
    public AnimationSampler? originalLifeIcon;

    public SceneObject? infiniteLifeIcon;
    public LabelFormat? progressLabel;
    public LabelFormat? infiniteLabel;
    public LabelFormat? fullLabel;
    public LabelFormat? iconExtra;
    public int maxIconCount = 8;

    readonly List<AnimationSampler> icons = [];
    readonly DelayedAccess updateAccess = new(1);
    LifeSystem? lifeSystem;

    public override void Initialize()
    {
        if ((lifeSystem = Integration.Get<LifeSystem>()) is null)
        {
            active = false;
            return;
        }

        while (originalLifeIcon && icons.Count < Math.Min(lifeSystem.lifeCount, maxIconCount))
            icons.Add(icons.Count == 0 ? originalLifeIcon : originalLifeIcon.Instantiate(originalLifeIcon.Transform.Parent));
        // Makes iconExtra the last child of its parent, so that it comes after the life icons if it is in their row.
        iconExtra?.Transform.MoveToFront();
    }

    protected override void OnUpdate()
    {
        if (lifeSystem is not { } lives || !updateAccess.GetAccess())
            return;

        var (infinite, count) = (lives.HasInfiniteLife(), lives.data.count);
        infiniteLifeIcon?.SetActive(infinite);
        foreach (var (index, icon) in icons.Index())
        {
            icon.active = !infinite;
            icon.Time = index < count ? 1 : index == count ? lives.GetRecoveringProgress() : 0;
        }

        Show(iconExtra, !infinite && count > maxIconCount, "value", (count - maxIconCount).ToString());
        Show(infiniteLabel, infinite, "time", LifeSystem.TimeSpanToString(lives.GetInfiniteLifeTime()));
        Show(progressLabel, !infinite && lives.IsRecovering, "time", LifeSystem.TimeSpanToString(lives.GetRecoveringTime()));
        fullLabel?.active = !infinite && !lives.IsRecovering;
    }

    static void Show(LabelFormat? label, bool shown, string word, string value)
    {
        label?.active = shown;
        if (shown)
            label?[word] = value;
    }
}

/*
 * Builds a status panel once and then keeps it current by polling instead of listening to events.
 * Fill and AddProvider create the controls, and each adds a closure to _refresh that rewrites its
 * own text. A repeating job runs all these closures together while the panel is visible.
 */
using Pelagon.TesterGUI;
using Pelagon.Utility;

namespace Pelagon.Advertisements.TesterGUI;

/// <summary>Shows the current states of one controller and its providers, with buttons that call the providers directly.</summary>
sealed class AdUnitControllerStatus<T>(IAdUnitController<T> controller) where T : class, IAdResult
{
    const string Placement = "testergui";
    const float RefreshSeconds = 0.1f;
    const float LabelOpacity = 0.7f;

    static readonly Color SelectedProviderColor = new(0.6f, 0.3f, 0.7f, 0.8f);
    /// <summary>
    /// IRewardedAdResult becomes IRewardedAd, then IRewarded, and without its first letter
    /// Rewarded.
    /// </summary>
    static readonly string AdUnitName = typeof(T).Name.Replace("Result", "").Replace("Ad", "")[1..];

    Action? _refresh;

    public void Fill(IElementFactory parent)
    {
        var factory = parent.GetSubFactory($"Status {AdUnitName}");
        foreach (var provider in controller.Providers)
            AddProvider(factory, provider);
        factory.AddLabel("Controller status:").SetOpacity(LabelOpacity);
        var status = factory.AddLabel("Controller status:");
        _refresh += () => status.Text = controller.CurrentProvider is { } current
            ? $"Active provider: [{NameOf(current)}]\n[Ready:{controller.IsReady}] [State:{controller.State}]"
            : $"No active provider: [Null] [State:{controller.State}]";
        Jobs.Repeat(0, RefreshSeconds, Jobs.Endless, RefreshWhileShown, status);

        void RefreshWhileShown()
        {
            // The job itself never ends; while the label is hidden, its runs just do nothing.
            if (status.IsActiveAndEnabled)
                _refresh();
        }
    }

    /// <summary>
    /// For interstitials, LevelPlayInterstitialProvider is shortened to LevelPlayInterstitial and
    /// then to LevelPlay.
    /// </summary>
    static string NameOf(IAdUnitProvider<T> provider) => provider.GetType().Name.Replace("Provider", "").Replace(AdUnitName, "");

    void AddProvider(IElementFactory factory, IAdUnitProvider<T> provider)
    {
        var box = factory.Add(UIStyles.Create<Box>(UIStyles.valueBoxClass, NameOf(provider)));
        // Remembered so that the box gets its own colour back when another provider becomes the
        // current one.
        var plain = box.Background;
        var inside = factory.GetFactory(box);
        var row = inside.Add(new SceneObject("buttons"));
        row.Add<RowLayout>().Spacing = 5 * UIStyles.Unit;
        // Both buttons pass the fixed Placement, and the equal FlexibleWidth gives them the same
        // share of the row.
        foreach (var (label, act) in new (string, Action<string>)[] { ("Prepare", provider.Prepare), ("Show", provider.Show) })
            factory.GetFactory(row).Add(factory.GetButton(label, () => act(Placement))).Get<LayoutElement>()!.FlexibleWidth = 1;
        var status = inside.AddLabel("Status: ");
        _refresh += () =>
        {
            status.Text = $"   Status: [{provider.State}]\n   [Ready:{provider.IsReady}]";
            box.Background = provider == controller.CurrentProvider ? SelectedProviderColor : plain;
        };
    }
}

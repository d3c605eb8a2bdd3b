namespace Vexo.App;

/// <summary>Lays out its object and the objects inside it immediately, without waiting for the end of the frame.</summary>
public sealed class ContentFitterRefresh : Component
{
    public void RefreshContentFitters()
    {
        if (Object.ActiveInHierarchy)
            Layout.Now(Rect);
    }

    protected override void OnStart() => RefreshContentFitters();
}

/// <summary>Scales the canvas by the screen's height if the screen is wider than 9:16, the shape of a phone.</summary>
public sealed class MatchWidthOrHeight : Component
{
    const float TABLET_MIN_RATIO = 0.5625f;

    Canvas? _canvasScaler;

    protected override void OnStart()
    {
        if (Screen.Width / (float)Screen.Height > TABLET_MIN_RATIO)
            (_canvasScaler ?? this.Get<Canvas>())?.Match = 1;
    }
}

namespace Pelagon.TesterGUI;

/// <summary>The overlay with tools and logs for testers.</summary>
[ServiceIdentifyingType]
public interface ITesterGUIService : ICoreService
{
    Action<bool>? OnVisibilityChanged { get; set; }
    bool IsVisible { get; }

    void Show();
    void Hide();
    void ShowFPSCounter();
    void HideFPSCounter();
    void PlaceFPSMarker(string description);

    /// <summary>
    /// Sets where the FPS graph is shown. The rectangle is in fractions of the screen's size, measured from the upper left corner.
    /// </summary>
    void SetFPSPosition(Rect normalizedRect);
}

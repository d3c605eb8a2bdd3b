namespace Pelagon.TesterGUI;

/// <summary>The hidden screen of tools and logs for testers.</summary>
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

    /// <summary>In shares of the screen, from its upper left.</summary>
    void SetFPSPosition(Rect normalizedRect);
}

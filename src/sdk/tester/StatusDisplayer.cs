namespace Pelagon.TesterGUI;

/// <summary>The status bar. A new message is highlighted, then dims, and stays until the next one.</summary>
public sealed class StatusDisplayer : Component
{
    const float FadeSpeed = 2;

    static readonly Color Fresh = new(0, 9, 0.2f);
    static readonly Color Faded = Color.White.WithAlpha(0.4f);

    Label _statusLabel = null!;
    float _fadePhase;

    public void DisplayStatus(string message) => (_statusLabel.Text, _statusLabel.Color, _fadePhase) = (message, Fresh, 0);

    protected override void OnUpdate() => _statusLabel.Color = Color.Lerp(Fresh, Faded, _fadePhase += Time.Delta * FadeSpeed);
}

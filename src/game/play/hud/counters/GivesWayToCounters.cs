namespace Vexo.Play;

/// <summary>Fades out a page's title while a counter is lifted above the popups and covers it.</summary>
public sealed class GivesWayToCounters : Component
{
    const float FadeSeconds = 0.15f;

    CanvasGroup _group = null!;

    protected override void OnLateUpdate()
    {
        var step = Time.Delta / FadeSeconds;
        _group.Alpha = Math.Clamp(_group.Alpha + (TopUIService.Instance.IsUpperEdgeCovered ? -step : step), 0, 1);
    }
}

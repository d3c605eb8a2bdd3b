using Vexo.App;

namespace Vexo.UI;

/// <summary>One filling of a bar. Without a maximum the locations are per cent.</summary>
public sealed class BarRound
{
    public float startLocation { get; set; }
    public float finishLocation { get; set; }
    public float maxRoundAmount { get; set; }
}

/// <summary>A progress bar that fills round after round, for a gain that passes several goals.</summary>
public class ScrollBarFill : Component
{
    const float Percent = 100;

    protected BarRound? _currentRound;
    protected float _fillDuration = 1;

    Image _scrollBar = null!;
    List<BarRound>? _rounds;
    Tween? _filling;
    Action? _finishFillCallback;
    Action<BarRound>? _finishStageCallback;

    /// <summary>The list is used up from the front.</summary>
    public ScrollBarFill WithRounds(List<BarRound> rounds) => this.With(() => _rounds = rounds);

    public ScrollBarFill WithFinishFillCallback(Action? callback) => this.With(() => _finishFillCallback = callback);

    public ScrollBarFill WithFinishStageCallback(Action<BarRound>? callback) => this.With(() => _finishStageCallback = callback);

    public void InitScrollBar() => UpdateBar();

    public void SetBar(float percent) => _scrollBar.FillAmount = percent / Percent;

    public virtual void UpdateBar()
    {
        if (_rounds is not [var round, ..])
        {
            _finishFillCallback?.Invoke();
            return;
        }

        _rounds.RemoveAt(0);
        _currentRound = round;
        var full = round.maxRoundAmount == 0 ? Percent : round.maxRoundAmount;
        _filling?.Kill();
        _filling = Tween.Value(round.startLocation / full, round.finishLocation / full, _fillDuration, OnUpdateData, this).OnEnd(() =>
        {
            _finishStageCallback?.Invoke(round);
            UpdateBar();
        });
    }

    public virtual void OnUpdateData(float share) => _scrollBar.FillAmount = share;
}

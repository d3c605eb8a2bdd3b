using Vexo.App;

namespace Vexo.UI;

/// <summary>
/// One round in which the bar fills from startLocation to finishLocation. The bar is full at <see cref="maxRoundAmount"/>, or at 100 if
/// that is 0.
/// </summary>
public sealed class BarRound
{
    public float startLocation { get; set; }
    public float finishLocation { get; set; }
    public float maxRoundAmount { get; set; }
}

/// <summary>A progress bar. It fills several times in a row if the player has reached several goals at once.</summary>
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

    /// <summary>Sets the rounds to show. Each one is removed from the list when it begins.</summary>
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

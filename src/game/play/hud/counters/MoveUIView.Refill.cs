/*
 * Counts down to the next refill of moves and requests it from the server when the time is up.
 * OnCollectMovesTimeUpdate starts, shifts or stops the timer according to the stored refill data,
 * and Store puts the server's answer into DataLayer. WatchRefill backs this up: while moves are
 * missing and no timer runs, it keeps one retry waiting.
 */
using Vexo.App;
using Vexo.UI;

namespace Vexo.Play;

public sealed partial class MoveUIView
{
    const float FirstRetrySeconds = 10;
    const float LongestRetrySeconds = 60;

    Animator _countdownAnimator = null!;
    Label _timerText = null!;
    Label _collectMovesAmountText = null!;
    TimersManager.Timer? _timer;
    TimeSpan? _shownTimeLeft;
    JobHandle? _retry;
    float _retrySeconds = FirstRetrySeconds;

    /// <summary>
    /// False while the winnings or the user data are missing, since a comparison with null is
    /// false. UserData is therefore known to exist wherever this is true.
    /// </summary>
    static bool IsBelowMaximum => Data.Winnings?.moves < Data.UserData?.maxMoves;

    bool IsCountingDown => _timer is { isRunning: true };

    void OnCollectMovesTimeUpdate()
    {
        if (IsBelowMaximum)
            UpdateCollectMovesTimer(Data.UserData!.collectMovesResult);
        else
            ResetTimer();
        // Must come last, because it checks whether the code above has left a timer running.
        WatchRefill();
    }

    void UpdateCollectMovesTimer(CollectMovesResult refill)
    {
        if (refill.dateToCollectNextTime is not { } due)
        {
            ResetTimer();
            return;
        }

        // A time that has passed starts no timer; WatchRefill in the caller then arranges a retry
        // if none is running.
        if (due <= Clock.UtcNow)
            return;

        if (IsCountingDown)
            _timer!.UpdateTargetTime(due);
        else
            StartTimer(due);

        ShowTimeLeft(due - Clock.UtcNow);
        if (refill.amountOfMovesPerMovesCollect >= 1)
            _collectMovesAmountText.Text = $"{refill.amountOfMovesPerMovesCollect} Moves in ";
        _countdownAnimator.SetBool("Counting", true);
    }

    void StartTimer(DateTime due)
    {
        _timer = TimersManager.Instance.StartTimer(due, "MoveUIView Timer", () =>
        {
            // The timer must be gone before the request, or WatchRefill could take it for a
            // running countdown and arrange no retry.
            ResetTimer();
            RequestUpdateMovesTimer();
        });
        _timer.OnTimerTick += ShowTimeLeft;
    }

    void ShowTimeLeft(TimeSpan left)
    {
        left = left.InWholeSeconds();
        // Ticks within the same second don't set the text again.
        if (left != _shownTimeLeft)
            _timerText.Text = $@"{left:mm\:ss}";
        _shownTimeLeft = left;
    }

    void ResetTimer()
    {
        if (IsCountingDown)
            _timer!.CancelTimer();
        _timer = null;
        _countdownAnimator.SetBool("Counting", false);
    }

    // Requests the countdown again if none runs. Without this, a player without moves would wait for ever after a failed request.
    void WatchRefill()
    {
        if (IsBelowMaximum && !IsCountingDown)
        {
            // A retry that is already waiting is kept, so repeated calls don't put it off.
            _retry ??= Jobs.After(_retrySeconds, Retry, this);
            return;
        }

        _retry?.Kill();
        (_retry, _retrySeconds) = (null, FirstRetrySeconds);
    }

    /// <summary>
    /// The waits are 10, 20, 40 and then 60 seconds. The field is emptied before the request
    /// because WatchRefill fills it only when it is null.
    /// </summary>
    void Retry()
    {
        (_retry, _retrySeconds) = (null, Math.Min(_retrySeconds * 2, LongestRetrySeconds));
        RequestUpdateMovesTimer();
    }

    void RequestUpdateMovesTimer()
    {
        // Arranges the next retry before anything is sent, so that one is waiting even if the
        // request fails or is already in the queue.
        WatchRefill();
        if (HttpProvider.IsRequestInQueue(HttpAPICommands.UPDATE_MOVES))
            return;

        var session = LoginSession.Current;
        var request = HttpProvider.PostData<CollectMovesResult>(HttpAPICommands.UPDATE_MOVES, null, HttpRequestType.Cached)
            .OnResultReceived((refill, error) => session.Guard(() => OnReceivedUpdateMoves(refill, error))());

        // Only the first request tells the player about a bad connection.
        if (_retrySeconds > FirstRetrySeconds)
            request.DisableNetworkPopup();
        request.Send();
    }

    /// <summary>
    /// Errors are only logged here; the retry that is already waiting makes the next attempt.
    /// </summary>
    void OnReceivedUpdateMoves(CollectMovesResult? refill, HttpAPIError? error)
    {
        if (error != null)
            VexoLog.LogError($"{_className}: Error '{nameof(OnReceivedUpdateMoves)}', ex -> {error}");
        else if (refill is { error.Length: > 0 })
            VexoLog.LogError($"{_className}: Error '{nameof(OnReceivedUpdateMoves)}'!");
        else if (refill != null)
            Store(refill);
    }

    void Store(CollectMovesResult refill)
    {
        PlayExtraMovedEffect(refill.movesDelta);
        if (refill.movesDelta > 0)
            SoundManager.PlaySound("ExtraMovesFlyEffect");
        if (refill.movesDelta > 0 && refill.moves >= Data.UserData?.maxMoves)
            VexoEventSystem.DataEvents.MovesRefilledEvent.Invoke();

        // If the answer to a move has overtaken this refill, the game already has newer totals.
        if (!(refill.movesUpdateCount < Data.Winnings?.movesUpdateCount))
        {
            // The negated comparison above also lets the totals in when there are no winnings to
            // compare with, where >= would be false.
            if (refill.moves > 0)
                Data.UpdateMovesAmount(refill.moves, refill.movesUpdateCount);
            if (refill.moveOptions is { Length: > 0 })
                Data.UpdateBetOptions(refill.moveOptions);
        }

        // Done for an overtaken refill too, because only its totals are out of date.
        Data.UpdateCollectNextMoveData(refill);
    }
}

using Vexo.App;
using VexoCore.Providers.Login;
using static Vexo.Play.MatchData;

namespace Vexo.Play;

/// <summary>
/// Requests boards, sends moves, and passes each board that arrives to <paramref name="onBoard"/>. Calls <paramref name="onOutOfStep"/>
/// when the board on the screen may differ from the server's. Only the answer to the newest request counts.
/// </summary>
sealed class BoardConnection(Action<BoardData> onBoard, Action onOutOfStep)
{
    const NetworkErrorType NoAnswer = NetworkErrorType.ErrorNotFound;
    const float PauseAfterLostMove = 2;
    const float FirstPause = 1;
    const float LongestPause = 30;

    // Requests for the board may fail again and again. They tell the player about the lost connection at most once in this many seconds.
    const float SecondsBetweenNotices = 60;

    // A request is given up after this many seconds. All its tries have ended by then. Without this limit, the game would wait forever for
    // a request that is refused as unauthorised, because such a request never calls back.
    const float Patience = 45;

    HttpRequestWrapper<BoardData>? _request;
    JobHandle? _timer;
    float _pause = FirstPause;
    bool _boardIsNeeded;

    public bool IsBusy => _timer is { IsScheduled: true };

    /// <summary>Requests the board, again and again until it arrives.</summary>
    public void FetchBoard()
    {
        Cancel();
        _boardIsNeeded = true;
        RequestBoardDataFromServer();
    }

    /// <summary>
    /// Requests the board once, but not while another request is under way. If no answer comes, the board on the screen stays.
    /// </summary>
    public void RefreshBoard()
    {
        if (!IsBusy)
            RequestBoardDataFromServer();
    }

    public void SendMove(MoveData move) =>
        Send(HttpProvider.PostData<BoardData>(HttpAPICommands.MOVE, move, HttpRequestType.Cached), OnMoveFailed);

    public void Cancel()
    {
        _request?.Cancel();
        Forget();
        _boardIsNeeded = false;
    }

    void Forget()
    {
        _request = null;
        _timer?.Kill();
    }

    void RequestBoardDataFromServer() => Send(
        HttpProvider.PostData<BoardData>(HttpAPICommands.GET_BOARD, null, HttpRequestType.Regular)
            .AwaitedSince(Time.UnscaledNow - SecondsBetweenNotices),
        OnBoardFailed);

    void Send(HttpRequestWrapper<BoardData> request, Action<bool> onFailed)
    {
        _request = request;
        _timer = Jobs.After(Patience, () =>
        {
            request.Cancel();
            Forget();
            onFailed(true);
        });
        request.OnResultReceived((board, error) =>
        {
            if (_request != request)
                return;

            Forget();
            if (!IsGood(board, error))
            {
                onFailed(error?.code == NoAnswer);
                return;
            }

            _pause = FirstPause;
            _boardIsNeeded = false;
            onBoard(board!);
        }).Send();
    }

    static bool IsGood(BoardData? board, HttpAPIError? error)
    {
        if (error is not null)
        {
            if (error.code != NoAnswer)
                VexoLog.LogError($"MatchManager: Error 'OnReceivedBoardData', ex -> {error}");
        }
        else if (board is null)
            VexoLog.LogError("MatchManager: Response in 'OnReceivedBoardData' is NULL!, ex -> ");
        else if (!string.IsNullOrEmpty(board.error))
            VexoLog.LogError($"MatchManager: Error 'OnReceivedBoardData', ex -> {board.error}");
        else if (board.boardUI.Count == 0 || board.board.Count == 0)
            VexoLog.LogError("MatchManager: Error 'OnReceivedBoardData', ex -> the answer holds no board");
        else
            return true;

        return false;
    }

    void OnMoveFailed(bool wasLost)
    {
        if (wasLost)
            Retry(PauseAfterLostMove, onOutOfStep);
        else
            onOutOfStep();
    }

    void OnBoardFailed(bool wasLost)
    {
        if (_boardIsNeeded)
        {
            Retry(_pause, RequestBoardDataFromServer);
            _pause = Math.Min(2 * _pause, LongestPause);
        }
        else if (!wasLost)
            Retry(FirstPause, onOutOfStep);
    }

    void Retry(float pause, Action action) => _timer = Jobs.After(pause, action);
}

using Vexo.App;

namespace Feature.DigMiniGame;

/// <summary>
/// The latest known state of the dig game, and the digs that the server hasn't answered yet. Each login creates a new model.
/// </summary>
public sealed class DigMiniGameDataModel(DigMiniGameLoginData? loginData)
{
    readonly HashSet<(int Row, int Column)> _digsUnderWay = [];
    DigMiniGameData? _digMiniGameData;
    Sprite? _sideButtonIconSprite;
    long _currencyAmount = loginData?.numberOfSpoons ?? 0;

    /// <summary>Raised at every change of the data. The argument is the number of pick-axes, the currency of this game.</summary>
    public static event Action<long>? OnUpdateCurrencyEvent;

    public Sprite? GetSideButtonIconSprite() => _sideButtonIconSprite;

    public void SetIconSprite(Sprite? icon) => _sideButtonIconSprite = icon;

    public DigMiniGameLoginData? GetDigLoginData() => loginData;

    /// <summary>The current stage. Throws if none has been fetched yet.</summary>
    public DigMiniGameData GetDigMiniGameData() =>
        _digMiniGameData ?? throw new InvalidOperationException("DigMiniGameDataModel: The data is null!");

    /// <summary>The number of the current stage. The first one is 1.</summary>
    public int GetStageIndex() => GetDigMiniGameData().stageIndex + 1;

    public int GetColumnLength() => GetDigMiniGameData().board.Count;

    public int GetRowLength() => GetDigMiniGameData().board[0].Count;

    public bool IsStageComplete() => GetDigMiniGameData().isStageCompleted;

    public bool IsCompletedAllStages() => GetDigMiniGameData().isCompletedAllStages;

    public string GetStageText() => $"Level {GetStageIndex()}/{GetDigMiniGameData().totalStages}";

    public DateTime GetCurrencyEndDate() => _digMiniGameData?.spoonsEndDate ?? loginData?.spoonsEndDate ?? default;

    /// <summary>How many pick-axes the player has: the server's number, less the digs that it hasn't counted yet.</summary>
    public long GetCurrencyAmount() => Math.Max(0, _currencyAmount - _digsUnderWay.Count(dig => !IsTileRevealed(dig.Row, dig.Column)));

    public bool IsTileRevealed(int row, int column) =>
        _digMiniGameData?.board.ElementAtOrDefault(row)?.ElementAtOrDefault(column) is { isRevealed: true };

    public bool IsBeingDug(int row, int column) => _digsUnderWay.Contains((row, column));

    public void SetCurrencyAmount(long amount)
    {
        _currencyAmount = amount;
        Announce();
    }

    /// <summary>Stores new data. Data that is older than what is stored is ignored.</summary>
    public void SetMiniGameData(DigMiniGameData data)
    {
        if (_digMiniGameData != null && data.IsOlderThan(_digMiniGameData))
            return;

        if (data.stageIndex != _digMiniGameData?.stageIndex)
            _digsUnderWay.Clear();
        _digMiniGameData = data;
        if (loginData != null)
            (loginData.isUserCompletedAllDigStages, loginData.endDate) = (data.isCompletedAllStages, data.endDate ?? loginData.endDate);
        SetCurrencyAmount(data.numberOfSpoons);
    }

    /// <summary>Notes that the player is digging at this tile, until <see cref="EndDig"/> is called.</summary>
    public void UseCurrency(int row, int column)
    {
        _digsUnderWay.Add((row, column));
        Announce();
    }

    public void EndDig(int row, int column)
    {
        _digsUnderWay.Remove((row, column));
        Announce();
    }

    public string GetSideButtonIconUrl()
    {
        if (loginData?.clientData is { sideButtonUrl: { Length: > 0 } url })
            return url;

        VexoLog.LogError($"DigMiniGameDataModel: {(loginData?.clientData == null ? "clientData" : "sideButtonUrl")} is NULL or empty!");
        return "";
    }

    void Announce() => Guarded.Each(OnUpdateCurrencyEvent, GetCurrencyAmount());
}

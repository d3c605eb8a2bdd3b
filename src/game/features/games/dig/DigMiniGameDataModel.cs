using Vexo.App;

namespace Feature.DigMiniGame;

/// <summary>The newest that is known of the dig, and the digs whose answers are still out. It serves one login.</summary>
public sealed class DigMiniGameDataModel(DigMiniGameLoginData? loginData)
{
    readonly HashSet<(int Row, int Column)> _digsUnderWay = [];
    DigMiniGameData? _digMiniGameData;
    Sprite? _sideButtonIconSprite;
    long _currencyAmount = loginData?.numberOfSpoons ?? 0;

    /// <summary>Comes with every change, also of the stage and of the digs under way.</summary>
    public static event Action<long>? OnUpdateCurrencyEvent;

    public Sprite? GetSideButtonIconSprite() => _sideButtonIconSprite;

    public void SetIconSprite(Sprite? icon) => _sideButtonIconSprite = icon;

    public DigMiniGameLoginData? GetDigLoginData() => loginData;

    /// <summary>Only once a stage has been fetched.</summary>
    public DigMiniGameData GetDigMiniGameData() =>
        _digMiniGameData ?? throw new InvalidOperationException("DigMiniGameDataModel: The data is null!");

    /// <summary>From 1.</summary>
    public int GetStageIndex() => GetDigMiniGameData().stageIndex + 1;

    public int GetColumnLength() => GetDigMiniGameData().board.Count;

    public int GetRowLength() => GetDigMiniGameData().board[0].Count;

    public bool IsStageComplete() => GetDigMiniGameData().isStageCompleted;

    public bool IsCompletedAllStages() => GetDigMiniGameData().isCompletedAllStages;

    public string GetStageText() => $"Level {GetStageIndex()}/{GetDigMiniGameData().totalStages}";

    public DateTime GetCurrencyEndDate() => _digMiniGameData?.spoonsEndDate ?? loginData?.spoonsEndDate ?? default;

    /// <summary>The server's count, less the digs that it didn't know of when it counted.</summary>
    public long GetCurrencyAmount() => Math.Max(0, _currencyAmount - _digsUnderWay.Count(dig => !IsTileRevealed(dig.Row, dig.Column)));

    public bool IsTileRevealed(int row, int column) =>
        _digMiniGameData?.board.ElementAtOrDefault(row)?.ElementAtOrDefault(column) is { isRevealed: true };

    public bool IsBeingDug(int row, int column) => _digsUnderWay.Contains((row, column));

    public void SetCurrencyAmount(long amount)
    {
        _currencyAmount = amount;
        Announce();
    }

    /// <summary>A record that is older than the stored one changes nothing.</summary>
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

    /// <summary>The pick-axe counts as spent until <see cref="EndDig"/>; from then on the server's count holds.</summary>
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

using Feature.CardPack;
using Vexo.App;
using Vexo.UI;

namespace Vexo.Play;

/// <summary>Shows the praise that the server has chosen for a move: one word as it begins, one when its cascade is over.</summary>
public sealed class FeedbacksManager : Component
{
    const string START = "Start";
    const float PrepareDelay = 2;
    const float LapseSeconds = 3;

    readonly Dictionary<FeedbackType, Animator> _feedbacksObjectsDictionary = [];
    Animator _sweetFeedback = null!;
    Animator _amazingFeedback = null!;
    Animator _diduzuzudavuFeedback = null!;
    Animator _gemtideFeedback = null!;
    MatchData.BoardData? _praisedMove;
    FeedbackType _duePraise;
    float _earnedAt;
    bool _isPackShown;
    JobHandle? _hideJob;

    protected override void OnStart()
    {
        VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent += OnBoardMoveResponseReceivedEventHandler;
        MatchManager.OnGameplayIsIdleEvent += OnGameplayIsIdleEvent;
        MatchManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;

        // One word at a time, and after the start: their large letters are too slow to draw in the middle of a move.
        foreach (var type in Enum.GetValues<FeedbackType>())
            Jobs.After(PrepareDelay + 0.1f * (int)type, () => FeedbackOf(type).GetInChildren<Label>()?.PrepareLetters(), this);
    }

    protected override void OnDestroyed()
    {
        VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent -= OnBoardMoveResponseReceivedEventHandler;
        MatchManager.OnGameplayIsIdleEvent -= OnGameplayIsIdleEvent;
        MatchManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
    }

    // This word is silent: praise never sounds over bursting chips.
    void OnBoardMoveResponseReceivedEventHandler() => PlayFeedback(DataLayer.Instance.BoardData?.preComboFeedbackId ?? FeedbackType.None);

    void OnGameplayIsIdleEvent()
    {
        // The board also comes to rest after a refused swap, with the same answer still stored.
        if (DataLayer.Instance.BoardData is not { } move || move == _praisedMove)
            return;

        (_praisedMove, _duePraise, _earnedAt) = (move, move.postComboFeedbackId, Time.Now);

        // The popup of a mission that the move has finished is yet to come: its service hears of the rest later than this.
        Jobs.After(0, PlayDuePraise, this);
    }

    // A pack belongs to the move that has won it, so its time doesn't count.
    void OnPopupManagerChangedState(PopupManager.State state)
    {
        if (_isPackShown)
            _earnedAt = Time.Now;
        _isPackShown = PopupManager.Instance.CurrentPopup is CardPackPopup;
        PlayDuePraise();
    }

    // What the move has won would cover the word and sound over it, so praise waits; but nobody knows what late praise is for.
    void PlayDuePraise()
    {
        if (!MatchManager.Instance.IsInFront)
            return;

        var isDue = _praisedMove == DataLayer.Instance.BoardData && Time.Now - _earnedAt < LapseSeconds;
        if (isDue && PlayFeedback(_duePraise))
            SoundManager.PlaySound($"Praise_{(int)_duePraise}");
        _duePraise = FeedbackType.None;
    }

    bool PlayFeedback(FeedbackType type)
    {
        if (FeedbackOf(type) is not { } feedback)
            return false;

        ShootFeedback(feedback);
        return true;
    }

    Animator? FeedbackOf(FeedbackType type)
    {
        var template = type switch
        {
            FeedbackType.Sweet => _sweetFeedback,
            FeedbackType.Amazing => _amazingFeedback,
            FeedbackType.Diduzuzudavu => _diduzuzudavuFeedback,
            FeedbackType.Gemtide => _gemtideFeedback,
            _ => null,
        };
        if (template == null)
            return null;

        if (!_feedbacksObjectsDictionary.TryGetValue(type, out var feedback))
            feedback = _feedbacksObjectsDictionary[type] = template.Instantiate(Transform);
        return feedback;
    }

    void ShootFeedback(Animator feedback)
    {
        HideAll();
        feedback.Object.SetActive(true);
        feedback.SetTrigger(START);
        _hideJob = Jobs.After(feedback.GetAnimationDuration("FeedbackTextAnimation"), HideAll, this);
    }

    void HideAll()
    {
        _hideJob?.Kill();
        foreach (var feedback in _feedbacksObjectsDictionary.Values)
            feedback.Object.SetActive(false);
    }
}

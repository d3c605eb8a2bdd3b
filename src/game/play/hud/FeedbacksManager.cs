using Feature.CardPack;
using Vexo.App;
using Vexo.UI;

namespace Vexo.Play;

/// <summary>
/// Shows the words of praise that the server has chosen for a move: one when the move begins, one when its cascade has ended.
/// </summary>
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
    float _earnedAt;
    bool _isPackShown;
    JobHandle? _hideJob;

    protected override void OnStart()
    {
        VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent += OnBoardMoveResponseReceivedEventHandler;
        MatchManager.OnGameplayIsIdleEvent += OnGameplayIsIdleEvent;
        MatchManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;

        // The large letters take time to draw for the first time. So they are prepared after the start, one word at a time, and not in the
        // middle of a move.
        foreach (var type in Enum.GetValues<FeedbackType>())
            Jobs.After(PrepareDelay + 0.1f * (int)type, () => FeedbackOf(type).GetInChildren<Label>()?.PrepareLetters(), this);
    }

    protected override void OnDestroyed()
    {
        VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent -= OnBoardMoveResponseReceivedEventHandler;
        MatchManager.OnGameplayIsIdleEvent -= OnGameplayIsIdleEvent;
        MatchManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
    }

    // The word at the beginning of a move has no sound, because praise must not sound while chips burst.
    void OnBoardMoveResponseReceivedEventHandler() => PlayFeedback(DataLayer.Instance.BoardData?.preComboFeedbackId ?? FeedbackType.None);

    // Praise waits until the popups of the move's prizes are gone. After LapseSeconds it is dropped: the player would no longer know what
    // it was for.
    void OnGameplayIsIdleEvent()
    {
        _earnedAt = Time.Now;

        // The word appears one frame later, because both its first drawing and the end of a move take time.
        MatchManager.Instance.WhenBoardIsFree(() => Jobs.After(0, PlayDuePraise, this));
    }

    void PlayDuePraise()
    {
        var praise = DataLayer.Instance.BoardData?.postComboFeedbackId ?? FeedbackType.None;
        if (Time.Now - _earnedAt < LapseSeconds && PlayFeedback(praise))
            SoundManager.PlaySound($"Praise_{(int)praise}");
    }

    // While the move's card pack is shown, the praise has to wait. So its time limit, LapseSeconds, starts again when the pack closes.
    void OnPopupManagerChangedState(PopupManager.State state)
    {
        if (_isPackShown)
            _earnedAt = Time.Now;
        _isPackShown = PopupManager.Instance.CurrentPopup is CardPackPopup;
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

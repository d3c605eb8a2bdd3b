/*
 * Draws the dial from TumboData. InitMultipliers puts the marks, pointer and coins in place at
 * once, and has to run before SetNextStage, which animates from the remembered _stage and _coins
 * to the new values. A MultiText triggers its animation only when its state changes, so the marks
 * can be set again freely.
 */
using Vexo;
using Vexo.App;

namespace Feature.Tumbo;

public enum MultiplayerState { Locked, Open, Past }

public sealed record MultiplierData(string multiplayer, MultiplayerState state, bool isKey);

/// <summary>
/// The dial of the wake-up game. It has a mark for each stage, a pointer at the stage that the player has reached, and the coins that they
/// can win.
/// </summary>
public sealed class MultiplierUI : Component
{
    /// <summary>
    /// Seconds for the pointer's swing. The coins count up in half this time, and the marks change
    /// when it ends.
    /// </summary>
    const float ROTATE_TIME = 1;
    /// <summary>
    /// The pointer's angle by stage: 31 for stage 0, 0 for stage 5 and -28.5 for stage 10. The
    /// order must match that of the marks.
    /// </summary>
    static readonly float[] Angles = [31, 21.6f, 16.5f, 11.4f, 6.4f, 0, -4.6f, -9.8f, -16, -20.4f, -28.5f];

    List<MultiText> _multiplaiersText = [];
    Label _coinsText = null!;
    Animator _multiplierMarker = null!;
    Label _markerText = null!;
    SceneObject _markerKeyImage = null!;
    /// <summary>
    /// The amount on display. SetCoins updates it at each step of a count, so a new count starts
    /// from what the player sees.
    /// </summary>
    long _coins;
    int _stage;

    public void InitMultipliers(TumboData data)
    {
        SetCoins(data.currentCoins);
        if (data.GetGameState() == TumboGameState.Locked)
        {
            SetLock();
            return;
        }

        SetPlayable(data);
        SetMarker(data);
        _multiplierMarker.Transform.LocalAngle = Angles[_stage];
    }

    public void SetNextStage(TumboData data)
    {
        // SetMarker overwrites _stage, so the old stage is kept for the comparison and for the
        // start of the swing.
        var before = _stage;
        SetMarker(data);
        // The stage can be unchanged, for example when a state that was fetched anew shows that
        // the stop was not counted.
        if (_stage == before)
            return;

        _multiplierMarker.SetTrigger("On");
        SoundManager.PlaySound("TumboAdvanceStage");
        Tween.Value(_coins, data.currentCoins, ROTATE_TIME / 2, SetCoins, this);
        // A swing that is still running would set the same angle as the new one.
        Tween.KillAll(_multiplierMarker);
        Tween.Value(Angles[before], Angles[_stage], ROTATE_TIME, angle => _multiplierMarker.Transform.LocalAngle = angle, _multiplierMarker)
            .WithEase(Ease.OutBack);
        Jobs.After(ROTATE_TIME, () => SetPlayable(data), Object);
    }

    void SetLock()
    {
        _multiplaiersText.ForEach(mark => mark.InitMultiplier(new MultiplierData("", MultiplayerState.Locked, isKey: false)));
        _multiplierMarker.Object.SetActive(false);
    }

    void SetPlayable(TumboData data)
    {
        var stages = data.multiplesAndSpeedsByClickIndex;
        // The loop below reads stages by the index of the mark, so a shorter list would throw. On
        // a mismatch the marks keep their present look.
        if (stages.Count != _multiplaiersText.Count)
        {
            VexoLog.LogError("MultiplierUI - The multipliers list is different from the texts amount, "
                + $"There is {stages.Count} multiplier from the server and {_multiplaiersText.Count} texts");
            return;
        }

        foreach (var (index, mark) in _multiplaiersText.Index())
        {
            // With 2 friends clicked and the key at index 5, marks 0 to 2 are Past, 3 to 5 are
            // Open and the rest are Locked.
            var state = index <= data.numberOfFriendsClicked ? MultiplayerState.Past
                : index <= data.keyOpeningIndex ? MultiplayerState.Open
                : MultiplayerState.Locked;
            mark.InitMultiplier(new MultiplierData($"X{stages[index].multiple}", state, index == data.keyOpeningIndex));
        }
    }

    void SetMarker(TumboData data)
    {
        // There are 11 angles, so a count of 12 gives stage 10 and the pointer stays at the last
        // mark.
        _stage = Math.Min(data.numberOfFriendsClicked, Angles.Length - 1);
        _markerText.Text = $"X{data.GetCurrentMultiplier()}";
        UpdateKey(data);
    }

    void UpdateKey(TumboData data) => _markerKeyImage.SetActive(data.IsInKeyStage());

    void SetCoins(long coins) => _coinsText.Text = (_coins = coins).ToShortAmount();
}

/// <summary>A stage's mark on the dial, with its multiplier.</summary>
public sealed class MultiText : Component
{
    Label _multiplierText = null!;
    Animator _multiplierAnimator = null!;
    SceneObject _keyImage = null!;
    /// <summary>
    /// Null until the first call, so that the first state triggers its animation even if it is
    /// Locked, the enum's default.
    /// </summary>
    MultiplayerState? _state;

    public void InitMultiplier(MultiplierData data)
    {
        _multiplierText.Text = data.multiplayer;
        _keyImage.SetActive(data.isKey && data.state != MultiplayerState.Locked);
        if (_state != data.state)
            _multiplierAnimator.SetTrigger(data.state.ToString());
        _state = data.state;
    }
}

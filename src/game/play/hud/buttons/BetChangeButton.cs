/*
 * Keeps an index into the list of allowed bets and derives the sprite, the text, its colour and
 * the bet reported to DataLayer from it. A new list comes in through GetUpdatedBetOptions, which
 * finds the index again from the bet in DataLayer; StepBet moves it on, and Reset returns it to
 * the first bet. All three end in UpdateCurrentBetOption. The button listens for changes only
 * while it is enabled, so OnEnabled also fetches the current options to catch up.
 */
using Feature.FrenzoFeatures;
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Vexo.Play;

/// <summary>Shows the player's bet. Each click chooses the next of the bets that the server allows.</summary>
public sealed class BetChangeButton : VexoButton
{
    Label _buttonText = null!;
    Color _regularTextColor = Color.White;
    Color _winFrenzoTextColor = Color.White;
    Image _betButtonImage = null!;
    Animator _maxBetIndicatorAnimator = null!;
    BetChangeIndicator _betChangeIndicatorPrefab = null!;
    BetChangeIndicator? _betChangeIndicator;
    /// <summary>
    /// Stays -1 until there are options, and GetCurrentBetValue then returns -1 too.
    /// </summary>
    int index = -1;
    int[]? _moveOptions;
    bool _higherBetAwaitsMoves;

    /// <summary>
    /// The frenzo test must come first: each frenzo bet is also a top bet, so in the other order
    /// its sprite would never be chosen.
    /// </summary>
    public static Sprite? GetBetSprite(int currentBetValue, int betIndex, int[] moveOptions) =>
        IsFrenzoBet(currentBetValue, betIndex, moveOptions) ? IconsManager.Instance.GetWinFrenzoBetSprite()
        : IsTopBet(currentBetValue, betIndex, moveOptions) ? IconsManager.Instance.GetMaxBetSprite()
        : IconsManager.Instance.GetBetSprite();

    public static bool IsFrenzoBet(int currentBetValue, int betIndex, int[] moveOptions) =>
        IsTopBet(currentBetValue, betIndex, moveOptions) && FrenzoService.Instance.IsFrenzoActive(FrenzoType.WinFrenzo);

    public int GetCurrentBetValue() => _moveOptions != null && index >= 0 && index < _moveOptions.Length ? _moveOptions[index] : -1;

    public void GetUpdatedBetOptions()
    {
        if (DataLayer.Instance.MoveOptions is not { Length: > 0 } options)
            return;

        // Without an earlier list the comparison with null is false, so the first list isn't
        // announced. Growth from [1, 2] to [1, 2, 5] is.
        if (options.Length >= 2 && options.Length > _moveOptions?.Length)
            AnnounceHigherBet(options);

        // If the chosen bet isn't allowed any more, the next lower one is chosen, so that the player can use the moves that are left.
        index = Array.FindLastIndex(options, bet => bet <= DataLayer.Instance.CurrentMovesBet);
        // This relies on ascending options: with [1, 2, 5] and a bet of 3, the index is 1, which
        // is the bet 2. If all options are higher than the bet, the index is -1, and the call
        // below turns it into 0.
        UpdateCurrentBetOption(options);
    }

    public void UpdateCurrentBetOption(int[]? moveOptions)
    {
        if (moveOptions is not { Length: > 0 })
            return;

        _moveOptions = moveOptions;
        // Also makes the clicks go round: with three options, StepBet raises the index from 2 to
        // 3, and it becomes 0 here.
        if (index < 0 || index >= moveOptions.Length)
            index = 0;

        var bet = GetCurrentBetValue();
        _betButtonImage.Sprite = GetBetSprite(bet, index, moveOptions);
        _buttonText.Color = IsFrenzoBet(bet, index, moveOptions) ? _winFrenzoTextColor : _regularTextColor;
        _buttonText.Text = $"x{bet}";
        DataLayer.Instance.UpdateCurrentBetValue(bet);
    }

    public void Reset()
    {
        index = 0;
        UpdateCurrentBetOption(_moveOptions);
    }

    protected override void OnStart() => AddListener(StepBet, resetButton: true);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        VexoEventSystem.DataEvents.UpdatedBetValuesEvent += GetUpdatedBetOptions;
        WinFrenzoHandler.UpdateDataEvent += GetUpdatedBetOptions;
        VexoEventSystem.AppEvents.ForceReloginEvent += Reset;
        MatchManager.OnOutOfMovesEvent += Reset;
        UpdateMovesCommand.OnUpdatedMovesCommandEvent += OnMovesLanded;
        GetUpdatedBetOptions();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        VexoEventSystem.DataEvents.UpdatedBetValuesEvent -= GetUpdatedBetOptions;
        WinFrenzoHandler.UpdateDataEvent -= GetUpdatedBetOptions;
        VexoEventSystem.AppEvents.ForceReloginEvent -= Reset;
        MatchManager.OnOutOfMovesEvent -= Reset;
        UpdateMovesCommand.OnUpdatedMovesCommandEvent -= OnMovesLanded;
    }

    /// <summary>
    /// A bet of 1 never counts as the top bet, so a player whose only option is 1 sees the regular
    /// sprite.
    /// </summary>
    static bool IsTopBet(int bet, int index, int[] options) => bet != 1 && index >= options.Length - 1;

    // The higher bet may be possible only because of moves from a card pack. Then it is announced when these moves have landed on their
    // counter.
    void AnnounceHigherBet(int[] options)
    {
        // The arrays are compared by reference, so this holds only if the options are the very
        // array that came with the current board answer.
        _higherBetAwaitsMoves = DataLayer.Instance.BoardData is { tableTopWins: not null } answer && answer.moveOptions == options;
        if (!_higherBetAwaitsMoves)
            _maxBetIndicatorAnimator.SetTrigger("Start");
    }

    void OnMovesLanded(int _)
    {
        if (_higherBetAwaitsMoves)
            _maxBetIndicatorAnimator.SetTrigger("Start");
        // Cleared after the first landing, so that later ones don't announce the same bet again.
        _higherBetAwaitsMoves = false;
    }

    void StepBet()
    {
        if (_moveOptions == null)
            return;

        index++;
        UpdateCurrentBetOption(_moveOptions);
        // Must follow the update of the bet, because the ribbon reads the bet from DataLayer and
        // not from this button.
        UpdateBetIndicator();
    }

    void UpdateBetIndicator()
    {
        if (_betChangeIndicator != null)
        {
            _betChangeIndicator.UpdateBetAmount();
            return;
        }

        _betChangeIndicator = _betChangeIndicatorPrefab.Instantiate(GameplayBottomUIManager.Instance.Transform);
        _betChangeIndicator.OpenBetIndicator();
    }
}

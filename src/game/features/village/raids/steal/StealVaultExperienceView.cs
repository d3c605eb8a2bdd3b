/*
 * Runs the vault steal on top of the flow in the base class. Each reward names the panel that gets
 * a gem, while the winning panel comes from Result.winTarget and isn't worked out from the gems.
 * After the last press, delayed jobs highlight that panel, open the vault and book the steal
 * shortly before the prize animation ends. The jobs overlap, so their delays must be changed
 * together.
 */
using Vexo;
using Vexo.App;
using static Feature.Location.StealVaultSoundManager;

namespace Feature.Location;

/// <summary>
/// A steal from a vault. Each button adds a gem to one of three prizes. When a prize has all its gems, the vault opens and the player wins
/// that prize.
/// </summary>
public sealed class StealVaultExperienceView : StealExperienceViewBase
{
    const string _className = nameof(StealVaultExperienceView);
    const string OPEN_VAULT = "OpenVault";
    const float ConsoleSoundDelay = 1.1f;
    const float FillSlotDelay = 0.5f;
    const float HighlightDelay = 0.7f;
    const float OpenDelay = 1;
    const float CoinsSoundDelay = 2;

    /// <summary>For each prize: how many seconds before the end of its animation the steal is sent to the server.</summary>
    static readonly float[] BookingLeads = [1, 1, 1.5f];

    List<VaultButtonContainer> _vaultButtonContainersList = [];
    List<StealVaultCoinsPanel> _stealVaultPanels = [];
    List<Animator> _prizePanels = [];
    Animator _vaultAnimator = null!;
    StealVaultSoundManager _soundManager = null!;
    AutoStealVaultController _autoStealVaultController = null!;

    protected override IReadOnlyList<StealButton> Buttons => _vaultButtonContainersList;
    protected override AutoSelectionControllerBase AutoPlay => _autoStealVaultController;
    protected override string IntroClip => "StealFeature_2BreakIn_Intro";

    public override void ClosePopup() => ClosePopup("StealFeature_2BreakIn_Outro");

    protected override void InitStealReward(StealTargetData target)
    {
        if (Result.totalWinOptions is not { Count: > 0 })
            VexoLog.LogError($"{_className} - The list of win is null or empty!");
        // Zip stops at the shorter list, so a panel without an amount keeps its text, and a
        // surplus amount is ignored.
        foreach (var (panel, amount) in _stealVaultPanels.Zip(Result.totalWinOptions ?? []))
            panel.SetAmount(amount);
        _summaryView.SetHeader(Result.winTarget);
        base.InitStealReward(target);
    }

    protected override void SetPopupAfterTransition()
    {
        base.SetPopupAfterTransition();
        Jobs.After(ConsoleSoundDelay, () => _soundManager.PlaySound(SoundType.ConsoleOpen), Object);
    }

    /// <summary>
    /// There are as many automatic presses as rewards, as each press takes one from the queue.
    /// </summary>
    protected override void OnPlayable() => _autoStealVaultController.SetPrizeContainer(_vaultButtonContainersList, Result.targets.Count);

    protected override void OnRevealed(StealTarget reward)
    {
        // Picks one of three button sounds by adding 0, 1 or 2 to Button1, so those three must
        // stay adjacent in the enum.
        _soundManager.PlaySound(SoundType.Button1 + Chance.Below(3));
        // An index outside the list gives null, and the gem is skipped without an error.
        Jobs.After(FillSlotDelay, () => _stealVaultPanels.ElementAtOrDefault(reward.target)?.CollectPrize(), Object);
    }

    protected override void OnAllRevealed()
    {
        // Longer than FillSlotDelay, so the last gem is placed at 0.5 seconds, before the panels
        // show who won at 0.7.
        Jobs.After(HighlightDelay, HighlightWonPanel, Object);
        Jobs.After(Buttons[0].GetRevealAnimationLength() + OpenDelay, OpenVault, Object);
    }

    void HighlightWonPanel()
    {
        foreach (var (index, panel) in _prizePanels.Index())
            panel.SetTrigger(index == Result.winTarget ? START : "Lose");
    }

    void OpenVault()
    {
        _soundManager.PlaySound(SoundType.VaultOpen);
        _soundManager.PlaySound(SoundType.ConsoleClose);
        _popupAnimator!.SetTrigger(OPEN_VAULT);
        Jobs.After(CoinsSoundDelay, () => _soundManager.PlaySound(SoundType.VaultCoins), Object);

        var won = Result.winTarget;
        // An unknown prize has no animation to wait for, but the steal must still be booked, or
        // the summary would never come.
        if (won < 0 || won >= BookingLeads.Length)
        {
            CollectStealPrize();
            return;
        }

        _vaultAnimator.SetTrigger($"Prize{won + 1}");
        var seconds = _vaultAnimator.GetAnimationDuration($"Steal2_SafeRoom_Win_Prize{won + 1}");
        // For the third prize, won is 2 and the lead 1.5, so a clip of 6 seconds books the steal
        // after 4.5.
        Jobs.After(seconds - BookingLeads[won], CollectStealPrize, Object);
    }
}

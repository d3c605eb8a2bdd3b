/*
 * Chooses random buttons and presses them with a pause between presses, once the countdown of the
 * base class has ended. The two sealed classes supply only the candidates and the number of
 * presses.
 */
using System.Collections;

namespace Feature.Location;

/// <summary>In automatic play, taps hiding places or vault buttons for the player, one after the other, in a random order.</summary>
public abstract class AutoStealControllerBase : AutoSelectionControllerBase
{
    Routine? _presses;

    public override void CloseAutoSelection()
    {
        _presses?.Stop();
        base.CloseAutoSelection();
    }

    protected void AutoSteal(IEnumerable<StealButton> buttons, int count) =>
        CreateAutoSelection(() => _presses = StartRoutine(PressOnPrizes([.. buttons.OrderBy(_ => Chance.Value).Take(count)])));

    static IEnumerator PressOnPrizes(StealButton[] buttons)
    {
        foreach (var button in buttons)
        {
            // The flag keeps the view from treating this as the player's own press. That would
            // call CloseAutoSelection, which stops this routine, so just one button would be
            // opened.
            button.OnPress(isAutomaticOpen: true);
            yield return Design.timeBetweenStealCollect;
        }
    }
}

public sealed class AutoStealController : AutoStealControllerBase
{
    public void SetPrizeContainer(List<StealRewardContainer> containers) => AutoSteal(containers.Take(4), count: 3);
}

public sealed class AutoStealVaultController : AutoStealControllerBase
{
    public void SetPrizeContainer(List<VaultButtonContainer> buttons, int targetsAmount) => AutoSteal(buttons, targetsAmount);
}

/*
 * Shows the player's star total in the HUD. While enabled, it listens to two data events: both
 * rewrite the text from DataLayer, and the stars event also triggers the bump.
 */
using Vexo.App;

namespace Vexo.Play;

public sealed class StarsUIView : VexoMonoton<StarsUIView>
{
    Label _starsText = null!;
    Animator _starAnimator = null!;

    public static Transform StarsTargetTransform => Instance.Transform;

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate += ShowStars;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent += OnStarsWon;
        // Catches up with changes that came while the view was disabled and unsubscribed.
        ShowStars();
    }

    protected override void OnDisabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate -= ShowStars;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent -= OnStarsWon;
    }

    void OnStarsWon()
    {
        ShowStars();
        _starAnimator.SetTrigger("Bump");
    }

    void ShowStars() => _starsText.Text = $"{DataLayer.Instance.Winnings?.stars:N0}";
}

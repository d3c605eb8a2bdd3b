using Feature.Location;
using Vexo.App;

namespace Vexo.Play;

public sealed class StarsUIView : VexoMonoton<StarsUIView>
{
    Label _starsText = null!;
    Animator _starAnimator = null!;

    /// <summary>While the first tutorial hides this counter, the island's own bar takes the stars.</summary>
    public static Transform StarsTargetTransform => Instance.Object.ActiveInHierarchy
        ? Instance.Transform
        : Scene.Find<LocationProgressBar>()?.StarTransform ?? Instance.Transform;

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate += ShowStars;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent += OnStarsWon;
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

using Feature.CollectionsAlbum;
using Feature.Location;
using Vexo.App;

namespace Vexo.Play;

public sealed class StarsUIView : VexoMonoton<StarsUIView>
{
    Label _starsText = null!;
    Animator _starAnimator = null!;
    int? _mostStars;

    /// <summary>Where stars fly to: this counter, or the island's progress bar while the first tutorial hides the counter.</summary>
    public static Transform StarsTargetTransform => Instance.Object.ActiveInHierarchy
        ? Instance.Transform
        : Scene.Find<LocationProgressBar>()?.StarTransform ?? Instance.Transform;

    protected override void OnEnabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate += ShowStars;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent += ShowStars;
        ClosedDecks.Changed += ShowStars;
        ShowStars();
    }

    protected override void OnDisabled()
    {
        VexoEventSystem.DataEvents.UserDataUpdate -= ShowStars;
        VexoEventSystem.DataEvents.StarsAmountDataUpdateEvent -= ShowStars;
        ClosedDecks.Changed -= ShowStars;
    }

    void ShowStars()
    {
        var stars = DataLayer.Instance.Winnings?.stars - ClosedDecks.Stars;
        _starsText.Text = $"{stars:N0}";
        if (stars > _mostStars)
            _starAnimator.SetTrigger("Bump");

        // The stars of an unopened card deck are subtracted just before the total that includes them arrives. The counter falls and then
        // returns to its old number, and at this return the star must not bump.
        if (!(stars < _mostStars))
            _mostStars = stars;
    }
}

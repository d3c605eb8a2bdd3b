using Feature.CollectionsAlbum;
using Feature.Location;
using Vexo.App;

namespace Vexo.Play;

public sealed class StarsUIView : VexoMonoton<StarsUIView>
{
    Label _starsText = null!;
    Animator _starAnimator = null!;
    int? _mostStars;

    /// <summary>While the first tutorial hides this counter, the island's own bar takes the stars.</summary>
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

        // A new deck's stars are taken off just before they are counted: that is no gain.
        if (!(stars < _mostStars))
            _mostStars = stars;
    }
}

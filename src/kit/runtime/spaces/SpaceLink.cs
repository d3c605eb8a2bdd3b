/*
 * Enabling the component shows the space of the selected type and keeps the instance that the
 * callback hands over, so that OnKill can destroy exactly that one.
 */
namespace Zentro;

/// <summary>Shows a game world (<see cref="Space"/>) for as long as the object with this component is active.</summary>
public sealed class SpaceLink : Behaviour
{
    public TypeSelector spaceType = new();
    public bool waitUI;

    Space? space;

    public void Pause() => Space.First(spaceType.GetSelectedType())?.Pause();

    public void Unpause() => Space.First(spaceType.GetSelectedType())?.Unpause();

    public override void OnKill()
    {
        base.OnKill();
        space?.Destroy();
        space = null;
    }

    protected override void OnEnabled() => Space.Show(spaceType.GetSelectedType(), created => space = created);

    protected override void OnDisabled()
    {
        if (waitUI)
            Page.WaitAnimation().ContinueWith(HideUnlessShownAgain).Run();
        else
            Space.Hide(spaceType.GetSelectedType());
    }

    /// <summary>
    /// The object may have been enabled again while the page animation ran, and hiding now would
    /// remove the world that it shows.
    /// </summary>
    void HideUnlessShownAgain()
    {
        if (!IsActiveAndEnabled)
            Space.Hide(spaceType.GetSelectedType());
    }
}

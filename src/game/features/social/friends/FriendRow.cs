namespace Feature.FriendsAndPerk;

/// <summary>A row or a heading in a list of the friends popup.</summary>
public class FriendRow : Component
{
    protected Animator _animator = null!;

    string _outroClip = "";

    /// <summary>Plays the clip that fades the row out and closes its gap in the list, and then destroys the row.</summary>
    public void Leave()
    {
        this.GetOrAdd<CanvasGroup>().BlocksTaps = false;
        _animator.SetTrigger("End");
        Jobs.After(_animator.ClipLength(_outroClip), Object.Destroy, this);
    }
}

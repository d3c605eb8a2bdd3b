namespace Feature.FriendsAndPerk;

/// <summary>A row or heading of the friends popup's lists.</summary>
public class FriendRow : Component
{
    protected Animator _animator = null!;

    string _outroClip = "";

    /// <summary>The clip also closes the row's gap in the list.</summary>
    public void Leave()
    {
        this.GetOrAdd<CanvasGroup>().BlocksTaps = false;
        _animator.SetTrigger("End");
        Jobs.After(_animator.ClipLength(_outroClip), Object.Destroy, this);
    }
}

namespace Feature.Location;

public sealed class StealSummaryView : SummaryView
{
    List<SceneObject> _headerImages = [];

    /// <summary>Shows the picture for the vault's panel whose prize the player has won.</summary>
    public void SetHeader(int winTarget)
    {
        foreach (var (index, image) in _headerImages.Index())
            image.SetActive(index == winTarget);
    }
}

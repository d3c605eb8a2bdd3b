namespace Feature.Location;

public sealed class StealSummaryView : SummaryView
{
    List<SceneObject> _headerImages = [];

    /// <summary>Shows the picture for the coins panel that the player has won in the vault.</summary>
    public void SetHeader(int winTarget)
    {
        foreach (var (index, image) in _headerImages.Index())
            image.SetActive(index == winTarget);
    }
}

namespace Feature.Location;

public sealed class StealSummaryView : SummaryView
{
    List<SceneObject> _headerImages = [];

    /// <summary>Shows the picture that belongs to the panel of the vault that was won.</summary>
    public void SetHeader(int winTarget)
    {
        foreach (var (index, image) in _headerImages.Index())
            image.SetActive(index == winTarget);
    }
}

namespace Feature.CoinStore;

/// <summary>Says how much more an offer gives than usual.</summary>
public sealed class ExtraPercentageBadge : Component
{
    Label _extraPercentageText = null!;

    public void SetExtraPercentage(int percentage) => _extraPercentageText.Text = $"{percentage}%";

    /// <summary>Asked of the template: puts a copy into the container, if there is anything to boast of.</summary>
    public void Pin(Transform? container, int percentage)
    {
        if (percentage <= 0 || container == null)
            return;

        container.Object.SetActive(true);
        this.Instantiate(container).SetExtraPercentage(percentage);
    }
}

namespace Feature.CoinStore;

/// <summary>A badge that tells how much more the player gets than usual, in percent.</summary>
public sealed class ExtraPercentageBadge : Component
{
    Label _extraPercentageText = null!;

    public void SetExtraPercentage(int percentage) => _extraPercentageText.Text = $"{percentage}%";

    /// <summary>Called on the badge's template. Adds a copy of it to the container if the percentage is above 0.</summary>
    public void Pin(Transform? container, int percentage)
    {
        if (percentage <= 0 || container == null)
            return;

        container.Object.SetActive(true);
        this.Instantiate(container).SetExtraPercentage(percentage);
    }
}

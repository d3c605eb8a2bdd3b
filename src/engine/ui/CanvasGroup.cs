namespace Gemtide.Engine;

/// <summary>Holds for its object and everything below, sprites and particles too; nested groups combine.</summary>
public sealed class CanvasGroup : Component, IHasAlpha
{
    public float Alpha { get; set; } = 1;

    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var control in this.GetAllInChildren<Control>())
                control.ShowState();
        }
    } = true;

    /// <summary>Without it, taps go through to what lies behind.</summary>
    public bool BlocksTaps { get; set; } = true;
}

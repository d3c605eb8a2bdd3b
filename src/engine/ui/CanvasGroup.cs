namespace Gemtide.Engine;

/// <summary>Fades or disables its object and everything below it in the tree, even sprites and particles. Nested groups combine.</summary>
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

    /// <summary>If false, taps go through to what lies behind.</summary>
    public bool BlocksTaps { get; set; } = true;
}

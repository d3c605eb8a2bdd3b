namespace Gemtide.Engine;

public class UiButton : Control, IPointerClick
{
    public Signal Clicked { get; } = new();

    /// <summary>Counts when the finger comes down, not when it lifts: where the player has to hit a moment.</summary>
    public bool ClicksAtPress { get; set; }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (ClicksAtPress)
            Click();
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!ClicksAtPress)
            Click();
    }

    void Click()
    {
        if (TakesInput)
            Clicked.Invoke();
    }
}

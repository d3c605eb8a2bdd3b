namespace Gemtide.Engine;

public class UiButton : Control, IPointerClick
{
    public Signal Clicked { get; } = new();

    /// <summary>Whether a click counts when the finger comes down, not when it lifts. For games about the right moment.</summary>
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

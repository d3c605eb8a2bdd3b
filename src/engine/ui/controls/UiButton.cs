namespace Gemtide.Engine;

public class UiButton : Control, IPointerClick
{
    public Signal Clicked { get; } = new();

    /// <summary>
    /// Whether the button is clicked as soon as the finger touches it, instead of when the finger lifts. For games in which the player must
    /// hit the right moment.
    /// </summary>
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

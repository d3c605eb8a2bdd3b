namespace Gemtide.Engine;

public class UiButton : Control, IPointerClick
{
    public Signal Clicked { get; } = new();

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (TakesInput)
            Clicked.Invoke();
    }
}

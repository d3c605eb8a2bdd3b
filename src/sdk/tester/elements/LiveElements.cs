using Pelagon.Utility;

namespace Pelagon.TesterGUI;

public static class LiveElements
{
    const float DisabledOpacity = 0.4f;

    /// <summary>
    /// Keeps the element up to date: calls <paramref name="follow"/> now, and in every frame in which the element is shown.
    /// </summary>
    public static T EachFrame<T>(this T element, Action<T> follow) where T : IInScene
    {
        follow(element);
        element.Object.Add<Follower>().Follow = () => follow(element);
        return element;
    }

    public static T EnabledWhile<T>(this T control, Func<bool> condition) where T : Control => control.EachFrame(_ =>
    {
        var isEnabled = condition();
        if (control.Interactable == isEnabled)
            return;

        control.Interactable = isEnabled;
        control.SetOpacity(isEnabled ? 1 : DisabledOpacity);
    });

    /// <summary>Sets the slider's range and value without raising Changed. From then on, the slider's label shows the value.</summary>
    internal static Slider Prepare(this Slider slider, float low, float high, float value)
    {
        (slider.Min, slider.Max) = (low, high);
        slider.SetSilently(value);
        var (label, shown) = (slider.Transform.Find(UIStyles.sliderValueClass).Get<Label>()!, float.NaN);
        return slider.EachFrame(_ =>
        {
            if (slider.Value == shown)
                return;

            shown = slider.Value;
            label.Text = $"{shown:0.##}";
        });
    }

    sealed class Follower : Component
    {
        public Action? Follow { get; set; }

        protected override void OnLateUpdate() => Follow?.Invoke();
    }
}

/*
 * Wraps engine components in short calls for building overlay panels. Background, border and
 * margin live in one Box per element, which BoxOf adds when it is missing, while the label and
 * opacity setters return their element through With so that calls can be chained. Margin and
 * padding share state: the LayoutGroup's padding holds the sum of both, so SetPadding adds the
 * margin and SetMargin has to rewrite the padding.
 */
using Pelagon.TesterGUI;
using static Pelagon.TesterGUI.UIStyles;

namespace Pelagon.Utility;

/// <summary>
/// Adds elements to the tester overlay, and changes their look. All sizes are multiplied by <c>UIStyles.Unit</c>. Padding works only for
/// elements with a LayoutGroup.
/// </summary>
public static class UIElementExtensions
{
    public static Label SetFontSize(this Label label, float size) => label.With(() => label.Size = size * Unit);

    public static Label SetColor(this Label label, Color color) => label.With(() => label.Color = color);

    public static T SetOpacity<T>(this T element, float opacity) where T : IInScene =>
        element.With(() => element.GetOrAdd<CanvasGroup>().Alpha = opacity);

    public static void SetBackgroundColor(this IInScene element, Color color) => BoxOf(element).Background = color;

    public static void SetBorderRadius(this IInScene element, float radius) => BoxOf(element).Radius = radius * Unit;

    public static void SetBorderWidth(this IInScene element, float width) => BoxOf(element).BorderWidth = width * Unit;

    public static void SetBorder(this IInScene element, float width) => element.SetBorderWidth(width);

    public static void SetBorderColor(this IInScene element, Color color) => BoxOf(element).BorderColor = color;

    public static void SetPadding(this IInScene element, float padding)
    {
        var side = padding * Unit + (element.Get<Box>()?.Margin ?? 0);
        element.Get<LayoutGroup>()?.Padding = new Edges(side, side, side, side);
    }

    public static void SetMargin(this IInScene element, float margin)
    {
        // Takes the old margin out of the stored padding before the margin changes, so that
        // SetPadding can add the new one. With 15 pixels of padding and no margin, SetMargin(5)
        // stores a margin of 15 and a padding of 30. Only the top side is read, so unequal sides
        // become equal.
        var padding = (element.Get<LayoutGroup>()?.Padding.Top ?? 0) - BoxOf(element).Margin;
        BoxOf(element).Margin = margin * Unit;
        element.SetPadding(padding / Unit);
    }

    /// <summary>
    /// The pattern always matches and only gives the new label a name. Without content the label
    /// stays under the inactive parent that Create gave it, so the caller has to place it.
    /// </summary>
    public static Label AddLabel(this SceneObject? content, string text) =>
        Create<Label>(plainLabel, text) is var label && content is null ? label : new ElementFactory(content).Add(label);

    public static Label AddLabelHeader(this SceneObject? content, string text) => content.AddLabel(text).SetFontSize(16);

    public static Label AddLabelSmall(this SceneObject? content, string text) => content.AddLabel(text).SetFontSize(10).SetOpacity(0.65f);

    public static SceneObject AddSpace(this SceneObject content, float height)
    {
        var space = new SceneObject("space", content.Transform);
        space.Add<LayoutElement>().PreferredHeight = height * Unit;
        return space;
    }

    public static void MakeElementBubble(this SceneObject content)
    {
        content.SetBackgroundColor(new Color(0.35f, 0.35f, 0.35f, 0.35f));
        content.SetBorderRadius(5);
        content.SetMargin(5);
        content.SetPadding(5);
        content.GetOrAdd<RectMask>();
    }

    static T With<T>(this T element, Action change)
    {
        change();
        return element;
    }

    static Box BoxOf(IInScene element) => element.GetOrAdd<Box>();
}

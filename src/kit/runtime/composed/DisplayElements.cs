/*
 * Provides the page elements that display a title, a text or an image. Their setters can be called
 * as soon as AddElement returns, and Rollout restores the defaults through the same setters.
 */
namespace Zentro.ComposedPages;

public sealed class ComposedTitle : ComposedElement
{
    Label titleLabel = null!;
    Button? back;

    public bool closeButton
    {
        get => back && back.active;
        set => back?.active = value;
    }

    public void SetTitle(string text, bool closable = true)
    {
        titleLabel.Text = text;
        // This can hide the button but not bring it back; Rollout does that.
        closeButton &= closable;
    }

    public override void OnSetup() => back?.SetAction(page.Close);

    public override void Rollout()
    {
        titleLabel.Text = "";
        closeButton = true;
    }
}

public sealed class ComposedText : ComposedElement
{
    Label textLabel = null!;
    FloatRange? height;

    public void SetText(string? text)
    {
        textLabel.Text = text ?? "";
        // The height depends on the text, so it is worked out again with the remembered range.
        SetHeight(height);
        active = IsVisible();
    }

    /// <summary>Sets the text, and gives it a height that suits a small dialog.</summary>
    public void SetMessage(string text)
    {
        height = new FloatRange(100, 400);
        SetText(text);
    }

    public void SetHeight(FloatRange? range)
    {
        height = range;
        // With limits of 100 and 400, a text that needs 60 gets 100 and one that needs 520 gets
        // 400. Without a range the value is -1.
        layout.PreferredHeight = range is { } limits ? limits.Clamp(textLabel.PreferredHeight(Rect.Size.X)) : -1;
    }

    public void SetFlexibleHeight(float weight) => layout.FlexibleHeight = weight;

    public void SetAlignment(Align alignment) => textLabel.Align = alignment;

    public override bool IsVisible() => textLabel.Text.Length > 0;

    public override void Rollout()
    {
        height = null;
        SetText("");
        SetFlexibleHeight(-1);
        SetAlignment(Align.Center);
    }
}

public sealed class ComposedImage : ComposedElement
{
    Image image = null!;

    public void SetSprite(Sprite? sprite)
    {
        image.Sprite = sprite;
        image.PreserveAspect = true;
        SetColor(Color.White);
    }

    /// <summary>
    /// Without a sprite the image stays clear whatever colour is given. Call this after SetSprite,
    /// which resets the colour to white.
    /// </summary>
    public void SetColor(Color color) => image.Color = image.Sprite ? color : Color.Clear;

    public void SetHeight(float height) => layout.PreferredHeight = height;

    public void SetMaterial(Material? material) => image.Material = material ?? Material.Default;

    public override void Rollout()
    {
        SetSprite(null);
        SetMaterial(null);
        SetHeight(-1);
    }
}

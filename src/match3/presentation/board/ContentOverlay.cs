namespace ZMatchThree.Core;

/// <summary>A second, faint sprite over a chip. A new one fades in after the old one has faded out.</summary>
public sealed class ContentOverlay : BaseBehaviour
{
    public float alpha = 0.5f;

    Sprite? sprite;

    public void SetOverlay(Sprite? sprite) => this.sprite = sprite;

    protected override void OnEnabled() => Show(sprite, sprite is null ? 0 : alpha);

    protected override void OnDisabled() => Show(sprite = null, 0);

    protected override void OnUpdate()
    {
        var (shown, opacity) = (spriteRenderer!.Sprite, spriteRenderer.Color.A);
        if (shown != sprite && (shown is null || opacity <= 0))
            (shown, opacity) = (sprite, 0);

        var target = shown is not null && shown == sprite ? alpha : 0;
        Show(shown, ZMath.MoveTowards(opacity, target, Time.UnscaledDelta));
    }

    void Show(Sprite? shown, float opacity)
    {
        spriteRenderer!.Sprite = shown;
        spriteRenderer.Color = spriteRenderer.Color.WithAlpha(opacity);
    }
}

namespace Zentro;

/// <summary>A component that keeps the neighbours it has looked up.</summary>
public class BaseBehaviour : Component
{
    SpriteRenderer? _cachedSprite;
    Particles? _cachedParticles;
    Body2D? _cachedBody;

    public SpriteRenderer? spriteRenderer => Cached(ref _cachedSprite);
    public Particles? particleSystem => Cached(ref _cachedParticles);
    public MeshRenderer? meshRenderer => Object.Get<MeshRenderer>();
    public UiRect uiRect => Rect;
    public Body2D? rigidbody2D => Cached(ref _cachedBody);

    /// <summary>The engine's body is its own collider.</summary>
    public Body2D? collider => rigidbody2D;

    public bool active
    {
        get => Object.ActiveSelf;
        set => Object.SetActive(value);
    }

    /// <summary>The component in the field, looked up on this object while there is none.</summary>
    protected T? Cached<T>(ref T? field) where T : Component => field ? field : field = Object.Get<T>();
}

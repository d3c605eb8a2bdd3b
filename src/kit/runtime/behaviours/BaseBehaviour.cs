namespace Zentro;

/// <summary>A component with shortcuts to other components of its object.</summary>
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

    /// <summary>The same as <see cref="rigidbody2D"/>: in the engine, a body is its own collider.</summary>
    public Body2D? collider => rigidbody2D;

    public bool active
    {
        get => Object.ActiveSelf;
        set => Object.SetActive(value);
    }

    /// <summary>Returns the component in the field. If there is none, looks it up on this object and stores it.</summary>
    protected T? Cached<T>(ref T? field) where T : Component => field ? field : field = Object.Get<T>();
}

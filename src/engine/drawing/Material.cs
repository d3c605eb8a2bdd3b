namespace Gemtide.Engine;

/// <summary>How a mesh, sprite or image is painted. Renderers can share a material, or use a <see cref="Copy"/> of their own.</summary>
public sealed class Material : DataAsset
{
    public const string MainTex = "_MainTex";
    public const string TintColor = "_TintColor";
    public const string FlipDir = "_FlipDir";

    Dictionary<string, float> _numbers = [];
    Dictionary<string, object?> _others = [];

    public static Material Default { get; } = new() { Name = "Default" };

    /// <summary>Meshes show this picture. Particles show it instead of their own.</summary>
    public Sprite? Sprite { get; set; }

    public Vector2 Scale { get; set; } = Vector2.One;
    public Vector2 Offset { get; set; }
    public Color Tint { get; set; } = Color.White;
    public bool Additive { get; set; }

    internal bool Mirrored { get; private set; }

    public bool Has(string name) => name is MainTex or TintColor or FlipDir || _numbers.ContainsKey(name) || _others.ContainsKey(name);

    public float Get(string name) => _numbers.GetValueOrDefault(name);

    public void Set(string name, float value)
    {
        _numbers[name] = value;
        if (name == FlipDir)
            Mirrored = value == 1;
    }

    /// <summary>Textures and vectors that are set by name are only stored. They don't change how anything is drawn.</summary>
    public void Set(string name, Texture? texture) => _others[name] = texture;

    public void Set(string name, Vector4 vector) => _others[name] = vector;

    public T? Get<T>(string name) => _others.GetValueOrDefault(name) is T value ? value : default;

    public Material Copy()
    {
        var copy = (Material)MemberwiseClone();
        copy._numbers = new Dictionary<string, float>(_numbers);
        copy._others = new Dictionary<string, object?>(_others);
        return copy;
    }
}

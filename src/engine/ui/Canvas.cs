namespace Gemtide.Engine;

/// <summary>
/// A plane that fills the middle of the camera's view. Lengths on it are given for a screen with the <see cref="ReferenceResolution"/>, and
/// are scaled to the real screen. A canvas inside another canvas isn't fitted to the view.
/// </summary>
public sealed class Canvas : Sorted
{
    static readonly List<Canvas> Active = [];

    /// <summary>The camera whose view the canvas fills. If left out, it is the main camera.</summary>
    public Camera? Camera { get; set; }

    public Vector2 ReferenceResolution { get; set; } = new(1080, 1920);

    /// <summary>How the canvas is scaled: 0 fits the reference width to the screen, 1 the reference height, and null fits both.</summary>
    public float? Match { get; set; }

    /// <summary>Whether the canvas takes taps even if a <see cref="CanvasGroup"/> on a parent object lets them pass.</summary>
    public bool AlwaysTakesTaps { get; set; }

    /// <summary>The number of screen pixels for a length of 1 on the canvas.</summary>
    public float ScaleFactor
    {
        get
        {
            var ratio = Screen.Middle / ReferenceResolution;
            return Match is { } match ? MathF.Pow(ratio.X, 1 - match) * MathF.Pow(ratio.Y, match) : Math.Min(ratio.X, ratio.Y);
        }
    }

    protected override void OnEnabled()
    {
        Active.Add(this);
        Fit();
    }

    protected override void OnStart() => Fit();

    protected override void OnDisabled() => Active.Remove(this);

    /// <summary>
    /// How far the window reaches beyond the canvas on the left and on the right. If a <paramref name="width"/> is given, the distance
    /// starts at the edges of an area of that width in the middle of the canvas.
    /// </summary>
    internal static float BeyondAround(Transform place, float? width = null)
    {
        Canvas? canvas = null;
        for (var at = place.Parent; at is not null; at = at.Parent)
            canvas = at.Get<Canvas>() ?? canvas;
        if (canvas is null)
            return 0;
        var inside = width is { } narrow ? canvas.Rect.Size.X - narrow : 0;
        return ((Screen.Width - Screen.Middle.X) / canvas.ScaleFactor + inside) / 2;
    }

    internal static void FitAll()
    {
        for (var i = 0; i < Active.Count; i++)
            Active[i].Fit();
    }

    void Fit()
    {
        var camera = Camera ? Camera : Camera.Main;
        if (camera is null || Transform.Parent.GetInParent<Canvas>() is not null)
            return;

        var size = Screen.Middle / ScaleFactor;
        var scale = new Vector3(2 * camera.HalfHeight / size.Y);
        var centre = camera.Transform.Position.XY.XYZ;
        if (Rect.Size != size)
            Rect.Size = size;
        if (Transform.LocalScale != scale)
            Transform.LocalScale = scale;
        if (Transform.Position != centre)
            Transform.Position = centre;
        if (Transform.Rotation != camera.Transform.Rotation)
            Transform.Rotation = camera.Transform.Rotation;
    }
}

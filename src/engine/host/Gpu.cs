using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Gemtide.Engine;

/// <summary>Draws a painter's batches on the graphics card, and keeps their textures there.</summary>
sealed class Gpu(GraphicsDevice device)
{
    static readonly VertexDeclaration VertexLayout = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(8, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(12, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0));

    readonly SpriteEffect _effect = new(device);
    readonly RasterizerState _masked = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    readonly BlendState _unseen = new() { ColorWriteChannels = ColorWriteChannels.None };
    readonly Dictionary<(Ink, int), DepthStencilState> _stencils = [];
    readonly Dictionary<Texture, (Texture2D Uploaded, bool Half)> _textures = [];
    bool _hasChanged;

    /// <summary>Runs work on the window's graphics device, or on an off-screen device if there is no window.</summary>
    public static Action<Action<Gpu>> Use { get; set; } = work => OffScreen.Run((gpu, _) => work(gpu));

    public long TextureBytes => _textures.Values.Sum(known => 4L * known.Uploaded.Width * known.Uploaded.Height);

    /// <summary>Paints a sprite's shape white. MonoGame has no shader for this, but thick white fog does the same.</summary>
    BasicEffect Whitener => field ??= new BasicEffect(device)
    {
        TextureEnabled = true,
        VertexColorEnabled = true,
        FogEnabled = true,
        FogColor = Xna.Vector3.One,
        FogStart = 0,
        FogEnd = 0,
    };

    /// <summary>Skips pixels that are less than half opaque.</summary>
    AlphaTestEffect Cutter => field ??= new AlphaTestEffect(device) { ReferenceAlpha = 127 };

    /// <param name="isFrame">
    /// True if a texture may be drawn in the wrong resolution until the right one is loaded. If false, drawing waits for the right one.
    /// </param>
    public void Draw(Painter painter, bool isFrame = false)
    {
        _hasChanged = false;

        // Turns off the last frame's mask. With it, only the pixels inside the mask would be cleared.
        device.RasterizerState = RasterizerState.CullNone;
        var background = painter.Background;
        device.Clear(ClearOptions.Target, new Xna.Color(background.R, background.G, background.B), 0, 0);
        device.Viewport = new Viewport(0, 0, Screen.Width, Screen.Height);
        device.RasterizerState = _masked;
        _effect.TransformMatrix = Xna.Matrix.CreateScale(1, -1, 1) * Xna.Matrix.CreateTranslation(0, Screen.Height, 0);

        Ink? ink = null;
        foreach (var batch in painter.Batches)
        {
            if (batch.Ink != ink)
                Take(batch.Ink);
            ink = batch.Ink;
            device.DepthStencilState = Stencil(batch.Ink, batch.Depth);

            var (min, max) = (Vector2.Round(batch.Mask.Min), Vector2.Round(batch.Mask.Max));
            device.ScissorRectangle =
                new Xna.Rectangle((int)min.X, Screen.Height - (int)max.Y, (int)(max.X - min.X), (int)(max.Y - min.Y));
            device.Textures[0] = Upload(batch.Texture, isFrame);
            device.SamplerStates[0] = batch.Texture.Repeats ? SamplerState.LinearWrap : SamplerState.LinearClamp;
            device.DrawUserIndexedPrimitives(
                PrimitiveType.TriangleList, painter.Vertices, batch.FirstVertex, batch.Vertices,
                painter.Indices, batch.FirstIndex, batch.Indices / 3, VertexLayout);
        }
        ReleaseDestroyed();
    }

    /// <summary>Draws a few pixels, so that the driver compiles the shader before the first frame needs it.</summary>
    public void WarmUp()
    {
        var painter = new Painter();
        painter.PaintSpecks();
        Draw(painter);
    }

    public void Load(Painter painter)
    {
        foreach (var batch in painter.Batches)
            Upload(batch.Texture, isFrame: false);
    }

    public void ReadPixels(Painter painter, Pixels pixels)
    {
        using var target =
            new RenderTarget2D(device, Screen.Width, Screen.Height, false, SurfaceFormat.Color, DepthFormat.Depth24Stencil8);
        device.SetRenderTarget(target);
        Draw(painter);
        device.SetRenderTarget(null);
        target.GetData(pixels.Bytes);
    }

    void Take(Ink ink)
    {
        Effect effect = ink switch { Ink.Color => _effect, Ink.White => Whitener, _ => Cutter };
        if (effect is IEffectMatrices view)
            view.Projection = Xna.Matrix.CreateOrthographicOffCenter(0, Screen.Width, 0, Screen.Height, -1, 1);
        effect.CurrentTechnique.Passes[0].Apply();
        device.BlendState = ink is Ink.Color or Ink.White ? BlendState.AlphaBlend : _unseen;
    }

    /// <summary>Returns the settings for the stencil buffer, which counts how many <see cref="Ink.Cut"/> shapes cover each pixel.</summary>
    DepthStencilState Stencil(Ink ink, int depth)
    {
        if (depth == 0 && (ink is Ink.Color or Ink.White))
            return DepthStencilState.None;

        if (!_stencils.TryGetValue((ink, depth), out var state))
            _stencils[(ink, depth)] = state = new DepthStencilState
            {
                DepthBufferEnable = false,
                StencilEnable = true,
                StencilFunction = ink == Ink.Blank ? CompareFunction.Always : CompareFunction.Equal,
                ReferenceStencil = depth,
                StencilPass = ink switch
                {
                    Ink.Blank => StencilOperation.Zero,
                    Ink.Cut => StencilOperation.Increment,
                    _ => StencilOperation.Keep,
                },
            };
        return state;
    }

    Texture2D Upload(Texture texture, bool isFrame)
    {
        var isKnown = _textures.TryGetValue(texture, out var known);
        var half = Screen.IsSmall && texture.HasHalf;
        var atHand = isKnown ? known.Half : half || texture is { HasHalf: true, IsPreloaded: false };
        if (isKnown && atHand == half)
            texture.DropPreloaded();
        else if (isFrame && atHand != half && !IsReadyToChange(texture))
            half = atHand;

        var (from, to) = texture.StaleRows;
        texture.StaleRows = default;
        if (isKnown && known.Half == half)
        {
            var row = texture.Width * 4;
            var stale = new Xna.Rectangle(0, from, texture.Width, to - from);
            if (to > from)
                known.Uploaded.SetData(0, stale, texture.Load(half).Bytes, from * row, (to - from) * row);
            return known.Uploaded;
        }

        known.Uploaded?.Dispose();
        var pixels = PixelsOf(texture, half);
        var uploaded = new Texture2D(device, pixels.Width, pixels.Height);
        uploaded.SetData(pixels.Bytes, 0, pixels.Width * pixels.Height * 4);
        _textures[texture] = (uploaded, half);
        return uploaded;
    }

    // In each frame, only one texture changes its resolution, because sending it to the graphics card takes time.
    bool IsReadyToChange(Texture texture) => texture.Preload() && !_hasChanged && (_hasChanged = true);

    static Pixels PixelsOf(Texture texture, bool half)
    {
        try
        {
            return texture.Load(half);
        }
        catch (Exception failure) when (failure is IOException or InvalidDataException or ObjectDisposedException)
        {
            Log.Exception(failure, $"loading the picture {texture.Name}");
            return new Pixels(1, 1, new byte[4]);
        }
    }

    void ReleaseDestroyed()
    {
        foreach (var (texture, (uploaded, _)) in _textures)
            if (texture.IsDestroyed && _textures.Remove(texture))
                uploaded.Dispose();
    }
}

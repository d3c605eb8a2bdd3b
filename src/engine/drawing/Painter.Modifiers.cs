namespace Gemtide.Engine;

sealed partial class Painter
{
    readonly List<UiVertex> _corners = [];

    /// <summary>
    /// True for a painter that records triangles for a <see cref="MeshModifier"/>, which needs colours that aren't premultiplied.
    /// </summary>
    bool _isRecorder;

    Painter Recorder => field ??= new Painter { _isRecorder = true };

    void DrawModified(Renderer graphic, float groupAlpha)
    {
        if (!(PixelsPerUnit > 0))
            return;

        Recorder.Record(graphic, PixelsPerUnit, _corners);
        foreach (var component in graphic.Object.Components)
        {
            if (component is MeshModifier { IsRunning: true } modifier)
                modifier.Modify(_corners);
        }

        for (var first = 0; first + 2 < _corners.Count; first += 3)
        {
            Reserve(_corners[first].Texture, 3, 3);
            Triangle(0, 1, 2);
            for (var i = first; i < first + 3; i++)
            {
                var (position, color) = _corners[i];
                color.A *= groupAlpha;
                Add(Vector2.Transform(position, _toScreen), Pack(Saturated(color), _additive), _corners[i].Uv);
            }
        }
    }

    // Records the graphic at its size on the screen, because a text chooses the pictures of its letters by that size.
    void Record(Renderer graphic, float pixelsPerUnit, List<UiVertex> corners)
    {
        Batches.Clear();
        (_open, _toScreen, _tint) = (default, Matrix3x2.CreateScale(pixelsPerUnit), Saturated(graphic.Color * graphic.Material.Tint));
        graphic.Draw(this);
        Close();

        corners.Clear();
        foreach (var batch in Batches)
        {
            foreach (var index in _indices.AsSpan(batch.FirstIndex, batch.Indices))
            {
                var (pixel, packed, uv) = _vertices[batch.FirstVertex + index];
                var color = new Color32((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
                corners.Add(new UiVertex(pixel / pixelsPerUnit, color) { Uv = uv, Texture = batch.Texture });
            }
        }
    }
}

namespace Zentro.Shapes;

/// <summary>A flat mesh with its outlines, from which shapes are cut.</summary>
public sealed class MeshAsset : DataAsset
{
    /// <summary>An outline, clockwise: the vertices along it, and the way outward at each.</summary>
    public sealed class Border
    {
        public int[] points = [];
        public Vector2[] directions = [];
    }

    public Vector2[] vertices = [];
    public int[] triangles = [];
    public Vector2[] uv0 = [];
    public Vector2[] uv1 = [];
    public Border[] borders = [];
}

public interface IMeshAssetComponent
{
    MeshAsset? meshAsset { get; set; }
}

public sealed class SetMeshAsset : Repaint, IRepaintSetShape
{
    public void SetMesh(MeshAsset meshAsset) => Object.Get<IMeshAssetComponent>()?.meshAsset = meshAsset;
}

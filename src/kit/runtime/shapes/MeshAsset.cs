namespace Zentro.Shapes;

public sealed class MeshAsset : DataAsset
{
    /// <summary>An outline, clockwise: the indices of its vertices, and the outward direction at each of them.</summary>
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

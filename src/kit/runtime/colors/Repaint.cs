/*
 * Passes a colour or a mesh to the Repaint components found among an object's children, skipping
 * those that don't implement the matching interface. The target interfaces work the other way
 * round: a component exposes its colour through them, and a repainter writes to it.
 */
using Zentro.Shapes;

namespace Zentro;

/// <summary>A component that lets other code change its object's colour, sprite or shape.</summary>
public abstract class Repaint : BaseBehaviour;

public interface IRepaintSetColor
{
    void SetColor(Color color);
}

public interface IRepaintSetShape
{
    void SetMesh(MeshAsset meshAsset);
}

/// <summary>
/// The shared base lets a single lookup find either kind of target.
/// </summary>
public interface IRepaintTargetBase;

public interface IRepaintTarget : IRepaintTargetBase
{
    Color Color { get; set; }
}

public interface IRepaint32Target : IRepaintTargetBase
{
    Color32 Color { get; set; }
}

public static class RepaintExtensions
{
    public static void Repaint(this SceneObject target, Color color)
    {
        foreach (var painter in target.GetAllInChildren<Repaint>())
            (painter as IRepaintSetColor)?.SetColor(color);
    }

    public static void Repaint(this SceneObject target, MeshAsset meshAsset)
    {
        foreach (var painter in target.GetAllInChildren<Repaint>())
            (painter as IRepaintSetShape)?.SetMesh(meshAsset);
    }
}

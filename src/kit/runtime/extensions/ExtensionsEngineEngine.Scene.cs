/*
 * Adds extension methods that walk and reset the transform tree, convert UI rectangles to canvas,
 * camera or viewport coordinates, and look up components. AllChild and AndAllChild call each other
 * to yield a depth-first sequence. The rectangle conversions share Map, and GetCameraRect builds
 * on the result of GetScreenRect. The class keeps no state.
 */
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

public static partial class ExtensionsEngineEngine
{
    /// <summary>Returns the children. With <paramref name="deep"/>, each child is followed by all its descendants.</summary>
    public static IEnumerable<Transform> AllChild(this Transform transform, bool deep = true) =>
        deep ? transform.Children.SelectMany(child => child.AndAllChild()) : transform.Children;

    /// <summary>
    /// Puts the transform before its descendants, so a parent comes before its children. The
    /// recursion with AllChild ends at a transform that has no children.
    /// </summary>
    public static IEnumerable<Transform> AndAllChild(this Transform transform, bool deep = true) =>
        transform.AllChild(deep).Prepend(transform);

    public static Transform? GetChildByName(this Transform transform, string name) => transform.Find(name);

    /// <summary>
    /// Goes down one level per name and takes the first direct child with exactly that name. Both
    /// kinds of slash separate names and empty parts are dropped, so "a//b\c" looks for a, then b,
    /// then c. Once a name isn't found, the result stays null for the rest of the path.
    /// </summary>
    public static Transform? GetChildByPath(this Transform transform, string path)
    {
        var reached = transform;
        foreach (var name in path.Split(['\\', '/'], StringSplitOptions.RemoveEmptyEntries))
            reached = reached?.Children.FirstOrDefault(child => child.Name == name);
        // A path without names, such as "/", never leaves the starting transform, which isn't its
        // own child, so the result is null.
        return reached == transform ? null : reached;
    }

    public static void DestroyChilds(this Transform transform, bool immediate = false)
    {
        foreach (var child in transform.Children)
        {
            if (immediate)
                child.DestroyNow();
            else
                child.Destroy();
        }
    }

    public static void Reset(this Transform transform)
    {
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    /// <summary>
    /// Places the transform within its parent's rectangle, where (0, 0) is the lower left corner and (1, 1) the upper right one.
    /// </summary>
    public static void SetRelPosition(this Transform transform, Vector2 relPosition)
    {
        // Without a UiRect as parent, the position stays as it is. With a parent area from (-50,
        // -50) and a size of (100, 100), the relative position (0.5, 1) gives (0, 50).
        if (transform.Parent is UiRect parent)
            transform.LocalPosition = (parent.Area.Min + parent.Area.Size * relPosition).XYZ;
    }

    public static void Maximize(this UiRect rect)
    {
        rect.Reset();
        rect.FillParent();
    }

    public static Rect GetWorldRect(this UiRect rect) => rect.WorldArea;

    /// <summary>
    /// Returns the rectangle's place on its canvas, where (0, 0) is the lower left corner and (1, 1) the upper right one.
    /// </summary>
    public static Rect GetScreenRect(this UiRect rect)
    {
        if (rect.GetInParent<Canvas>()?.Rect is not { } canvas)
            return default;
        // Dividing by the size and adding the pivot moves the origin to the lower left corner. On
        // a canvas 200 wide with pivot 0.5, a local x of -100 becomes 0 and 100 becomes 1.
        return rect.WorldArea.Map(corner => canvas.ToLocal(corner.XYZ).XY / canvas.Size + canvas.Pivot);
    }

    public static Rect GetCameraRect(this UiRect rect, Camera camera)
    {
        // The full height and width that the camera sees: HalfHeight 5 and Aspect 2 give (20, 10).
        var view = 2 * camera.HalfHeight * new Vector2(camera.Aspect, 1);
        // The middle of the canvas, (0.5, 0.5), lands on the camera's position. With the view
        // above, the corner (1, 1) lies (10, 5) away from it.
        return rect.GetScreenRect().Map(corner => camera.Transform.Position.XY + (corner - new Vector2(0.5f)) * view);
    }

    public static Rect GetViewportRect(this UiRect rect, Camera camera) => rect.WorldArea.Map(corner => camera.WorldToViewport(corner.XYZ));

    public static bool SetupComponent<C>(this IInScene? source, [NotNullWhen(true)] out C? component) where C : class =>
        (component = source.Get<C>()) is not null;

    public static bool SetupChildComponent<C>(this IInScene? source, [NotNullWhen(true)] out C? component) where C : class =>
        (component = source.GetInChildren<C>()) is not null;

    public static bool SetupParentComponent<C>(this IInScene? source, [NotNullWhen(true)] out C? component) where C : class =>
        (component = source.GetInParent<C>()) is not null;

    /// <summary>
    /// Adds nothing and returns null if the source or its Object is null.
    /// </summary>
    public static C? GetOrAddComponent<C>(this IInScene? source) where C : Component, new() =>
        source is null || source.Object == null ? null : source.GetOrAdd<C>();

    public static void SetSingleListner(this Signal uiEvent, Action? action) => uiEvent.Set(action);

    static Rect Map(this Rect rect, Func<Vector2, Vector2> corner) => Rect.Between(corner(rect.Min), corner(rect.Max));
}

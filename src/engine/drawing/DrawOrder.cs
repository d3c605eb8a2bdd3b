using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Lists the active renderers from back to front, for drawing them and for finding the one that was tapped.</summary>
sealed class DrawOrder
{
    readonly List<Entry> _entries = [];
    readonly List<List<Entry>> _groups = [];
    int _groupCount;
    Matrix3x2 _view;

    /// <summary>The areas to which renderers are cut. The first area is the whole screen.</summary>
    public List<Mask> Masks { get; } = [];

    /// <summary>The sprites that work as masks. Objects below such a sprite in the tree are visible only inside its shape.</summary>
    public List<Shape> Shapes { get; } = new(32);

    public ReadOnlySpan<Entry> Build(Camera camera)
    {
        _view = camera.WorldToScreenMatrix;
        _entries.Clear();
        Masks.Clear();
        Shapes.Clear();
        Masks.Add(new Mask(new Rect(Vector2.Zero, Screen.Size)));
        _groupCount = 0;

        var scene = new Scope(NewGroup(), Alpha: 1);
        foreach (var root in Scene.RootList)
            Visit(root.Object, scene);
        if (_groupCount == 1)
            return Sorted(0);

        Flatten(0);
        return CollectionsMarshal.AsSpan(_entries);
    }

    void Visit(SceneObject target, Scope scope)
    {
        if (!target.IsRunning)
            return;

        var components = target.Components;
        if (components is not [Renderer and not ScrollView])
            foreach (var component in components)
                if (component.IsRunning)
                    scope = Enter(component, scope);

        var below = scope;
        foreach (var component in components)
            if (component is Renderer { IsRunning: true } renderer)
                Add(scope, renderer, new Entry(renderer, scope.Alpha, scope.Mask, scope.PassesTaps));
            else if (component is SpriteMask { IsRunning: true, Sprite.IsDrawable: true } shape)
                below = scope with { Mask = CutTo(shape, Masks[scope.Mask]) };

        foreach (var child in CollectionsMarshal.AsSpan(target.Transform.ChildList))
            Visit(child.Object, below);
    }

    Scope Enter(Component component, Scope scope)
    {
        switch (component)
        {
            case CanvasGroup group:
                var alpha = scope.Alpha * Math.Clamp(group.Alpha, 0, 1);
                return scope with { Alpha = alpha, PassesTaps = scope.PassesTaps || !group.BlocksTaps };
            case Canvas canvas:
                var own = Nest(scope with { Group = 0, ByTree = false }, canvas);
                return scope with { Group = own, ByTree = true, PassesTaps = scope.PassesTaps && !canvas.AlwaysTakesTaps };
            case DrawGroup group:
                return scope with { Group = Nest(scope, group), ByTree = false };
            case RectMask or ScrollView:
                var area = component.Rect.WorldArea;
                var pixels = Rect.Between(Vector2.Transform(area.Min, _view), Vector2.Transform(area.Max, _view));
                return scope with { Mask = Narrow(Masks[scope.Mask], pixels) };
            default:
                return scope;
        }
    }

    int Narrow(Mask outer, Rect pixels)
    {
        Masks.Add(outer with { Area = pixels.Intersect(outer.Area) });
        return Masks.Count - 1;
    }

    int CutTo(SpriteMask mask, Mask outer)
    {
        var (sprite, toScreen) = (mask.Sprite!, Matrix3x2.CreateScale(mask.Scale) * mask.Transform.WorldPlane * _view);
        var (center, half) = (Vector2.Transform(sprite.Area.Center, toScreen), sprite.Area.Size / 2);
        var reach = half.X * Vector2.Abs(new Vector2(toScreen.M11, toScreen.M12))
            + half.Y * Vector2.Abs(new Vector2(toScreen.M21, toScreen.M22));

        var index = Narrow(outer with { Shape = Shapes.Count }, new Rect(center - reach, 2 * reach));
        Shapes.Add(new Shape(sprite, toScreen, Masks[index].Area, outer.Shape, outer.Shape < 0 ? 1 : Shapes[outer.Shape].Depth + 1));
        return index;
    }

    int Nest(Scope scope, Sorted head)
    {
        var group = NewGroup();
        Add(scope, head, new Entry { Group = group });
        return group;
    }

    int NewGroup()
    {
        if (_groupCount == _groups.Count)
            _groups.Add([]);
        _groups[_groupCount].Clear();
        return _groupCount++;
    }

    void Add(Scope scope, Sorted item, Entry entry)
    {
        var group = _groups[scope.Group];
        var rank = scope.ByTree ? 0 : ((long)item.SortingLayer << 32) + item.Order;
        group.Add(entry with { Key = (rank << 24) + group.Count });
    }

    Span<Entry> Sorted(int group)
    {
        var entries = CollectionsMarshal.AsSpan(_groups[group]);
        for (var i = 1; i < entries.Length; i++)
            if (entries[i].Key < entries[i - 1].Key)
            {
                entries.Sort(static (a, b) => a.Key.CompareTo(b.Key));
                break;
            }
        return entries;
    }

    void Flatten(int group)
    {
        foreach (ref readonly var entry in Sorted(group))
            if (entry.Group > 0)
                Flatten(entry.Group);
            else
                _entries.Add(entry);
    }

    /// <summary>
    /// A renderer, and the index of its mask in Masks. While Build runs, an entry can also stand for a whole group of renderers.
    /// </summary>
    public readonly record struct Entry(Renderer Renderer, float Alpha, int Mask, bool PassesTaps, int Group = 0, long Key = 0);

    /// <summary>
    /// The part of the screen in which a renderer is visible: an area in pixels, and an index in Shapes, or -1 for no shape.
    /// </summary>
    public readonly record struct Mask(Rect Area, int Shape = -1);

    /// <param name="Outer">The index of the shape in which this one lies, or -1.</param>
    /// <param name="Depth">1 for an outermost shape, 2 for a shape inside it, and so on.</param>
    public readonly record struct Shape(Sprite Sprite, Matrix3x2 ToScreen, Rect Area, int Outer, int Depth);

    readonly record struct Scope(int Group, float Alpha, int Mask = 0, bool PassesTaps = false, bool ByTree = false);
}

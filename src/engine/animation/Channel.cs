/*
 * Maps the names of tracks to functions that read and write one value of a scene object. Named
 * looks in a table first, and otherwise resolves "Component.member" and stores the result there.
 * An Access works on a member of any owner it is given, while On finds that owner on the object at
 * every call, so one channel serves many objects. All values travel as a TrackValue, which
 * AccessTo wraps and unwraps for the member's type.
 */
namespace Gemtide.Engine;

/// <summary>A property that clips can change, such as an object's position or colour.</summary>
sealed record Channel(Type Type, Func<SceneObject, TrackValue?> Read, Action<SceneObject, TrackValue> Write)
{
    /// <summary>
    /// A single number travels in X, so "y" takes its new value from to.X as well. A flag does the
    /// same, with 0 for false.
    /// </summary>
    static readonly Dictionary<string, Channel> ByName = new()
    {
        ["position"] = new(typeof(Vector2), target => target.Rect.AnchoredOrLocal,
            (target, to) => target.Rect.AnchoredOrLocal = to.Numbers.AsVector2()),
        ["x"] = new(typeof(float), target => target.Rect.AnchoredOrLocal.X,
            (target, to) => target.Rect.AnchoredOrLocal = target.Rect.AnchoredOrLocal with { X = to.X }),
        ["y"] = new(typeof(float), target => target.Rect.AnchoredOrLocal.Y,
            (target, to) => target.Rect.AnchoredOrLocal = target.Rect.AnchoredOrLocal with { Y = to.X }),
        ["scale"] = new(typeof(Vector3), target => target.Rect.LocalScale, (target, to) => target.Rect.LocalScale = to.Numbers.AsVector3()),
        ["angle"] = new(typeof(float), target => target.Rect.LocalAngle, (target, to) => target.Rect.LocalAngle = to.X),
        ["size"] = new(typeof(Vector2), target => target.Rect.SizeDelta, (target, to) => target.Rect.SizeDelta = to.Numbers.AsVector2()),
        ["active"] = new(typeof(bool), target => target.ActiveSelf, (target, to) => target.SetActive(to.X != 0)),
        ["alpha"] = new(typeof(float), target => Faded(target)?.Alpha, (target, to) => Faded(target)?.Alpha = to.X),
        ["color"] = OfAnyComponent("Color", typeof(Color)),
        ["sprite"] = OfAnyComponent("Sprite", typeof(Sprite)),
    };

    sealed record Access(Func<object, TrackValue> Read, Action<object, TrackValue> Write);

    public static Channel Named(string name)
    {
        if (ByName.TryGetValue(name, out var known))
            return known;
        // The last dot splits the name, so the type's name may contain dots itself: "A.B.Size"
        // means the member Size of A.B.
        var dot = name.LastIndexOf('.');
        if (dot < 0)
            throw ContentException.Unknown("track", name, [.. ByName.Keys, "Component.member"]);

        var owner = name[..dot] == nameof(UiRect) ? typeof(UiRect) : Literal.TypeNamed(name[..dot], typeof(Component));
        var member = Member.Named(owner, name[(dot + 1)..]);
        // A member of an unsupported type throws here, before the name is stored, so a failed name
        // never gets into the table.
        var access = AccessTo(member);
        return ByName[name] = On(member.Type, target => (Library.PartOf(target, owner), access));
    }

    /// <summary>
    /// A CanvasGroup goes before other components with an alpha. If there is neither, reading gives
    /// null and writing does nothing.
    /// </summary>
    static IHasAlpha? Faded(SceneObject target) => target.Get<CanvasGroup>() ?? target.Get<IHasAlpha>();

    /// <summary>
    /// A channel that changes the member with this name on the object's first component that has one. So the same clip can animate an
    /// image, a text or a sprite.
    /// </summary>
    static Channel OfAnyComponent(string name, Type type)
    {
        // Null is stored too, for types without a fitting member, so a channel searches the
        // members of each component type only once.
        var known = new Dictionary<Type, Access?>();
        return On(type, Find);

        (object?, Access?) Find(SceneObject target)
        {
            foreach (var component in target.Components)
            {
                if (!known.TryGetValue(component.GetType(), out var access))
                    known[component.GetType()] = access = Array.Find(Member.All(component.GetType()), Fits) is { } member
                        ? AccessTo(member)
                        : null;
                if (access != null)
                    return (component, access);
            }
            // Both parts are null here. On then reads null and writes nothing.
            return default;
        }

        bool Fits(Member member) => member.Name == name && member.Type == type;
    }

    static Channel On(Type type, Func<SceneObject, (object?, Access?)> find) =>
        new(type, target => find(target) is ({ } owner, { } access) ? access.Read(owner) : null, (target, value) =>
        {
            if (find(target) is not ({ } owner, { } access))
                return;
            // The component is told after the write, so that it finds the new value. An owner that
            // isn't a Component gets no such call.
            access.Write(owner, value);
            (owner as Component)?.Tell(Callback.FieldsChanged);
        });

    static Access AccessTo(Member member)
    {
        var type = member.Type;
        if (type == typeof(float))
            return Typed<float>(value => value, value => value.X);
        // Takes the nearest whole number, and the even one for a half: 2.5 gives 2, and 3.5 gives
        // 4.
        if (type == typeof(int))
            return Typed<int>(value => value, value => (int)MathF.Round(value.X));
        // Any number but 0 is true, so 0.5 already counts as true.
        if (type == typeof(bool))
            return Typed<bool>(value => value, value => value.X != 0);
        if (type == typeof(Vector2))
            return Typed<Vector2>(value => value, value => value.Numbers.AsVector2());
        if (type == typeof(Vector3))
            return Typed<Vector3>(value => value, value => value.Numbers.AsVector3());
        if (type == typeof(Color))
            return Typed<Color>(value => value, value => value.ToColor());
        if (type == typeof(Sprite))
            return Typed<Sprite?>(value => new TrackValue(default, value), value => value.Sprite);
        throw new ContentException($"{member.Name} is a {type.Name}; clips move numbers, vectors, colours, flags and sprites");

        Access Typed<T>(Func<T, TrackValue> wrap, Func<TrackValue, T> unwrap)
        {
            // The getter and setter are made once here and reused by both functions, instead of
            // being looked up at each read or write.
            var (get, set) = (member.Getter<T>(), member.Setter<T>());
            return new Access(owner => wrap(get(owner)), (owner, value) => set(owner, unwrap(value)));
        }
    }
}

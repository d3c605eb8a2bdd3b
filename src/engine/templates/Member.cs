using System.Reflection;
using System.Reflection.Emit;

namespace Gemtide.Engine;

/// <summary>A field or property that content files can set.</summary>
sealed class Member
{
    public const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, Member[]> ByType = [];

    readonly FieldInfo? _field;
    readonly PropertyInfo? _property;
    Delegate? _getter;
    Delegate? _setter;

    Member(MemberInfo named, FieldInfo? field, PropertyInfo? property)
    {
        (_field, _property) = (field, property);
        (Name, Owner) = (named.Name, named.DeclaringType!);
        Type = field?.FieldType ?? property!.PropertyType;
    }

    public string Name { get; }
    public Type Type { get; }
    public Type Owner { get; }
    public bool IsOfEngine => Owner.Assembly == typeof(Member).Assembly;
    public bool IsSettable => _field is not { IsInitOnly: true };

    /// <summary>
    /// The class's own members come before those of its base class. So if the base class has a member of the same name, a search finds the
    /// class's own.
    /// </summary>
    public static Member[] All(Type type)
    {
        lock (ByType)
        {
            if (ByType.TryGetValue(type, out var known))
                return known;

            // Content can't set the private fields of engine classes. Changing them without their property would break the component.
            var isOpen = type.Assembly != typeof(Member).Assembly;
            var members = new List<Member>();
            foreach (var property in type.GetProperties(Declared))
            {
                if (!isOpen && (property.Name == nameof(EngineObject.Name) || (property.SetMethod ?? property.GetMethod)?.IsPublic != true))
                    continue;
                if (property is { CanRead: true, CanWrite: true } && property.GetIndexParameters().Length == 0)
                    members.Add(new Member(property, null, property));
                else if (type.GetField($"<{property.Name}>k__BackingField", Declared) is { } backing)
                    members.Add(new Member(property, backing, null));
            }
            foreach (var field in type.GetFields(Declared))
                if (field.Name[0] != '<' && (isOpen || field.IsPublic))
                    members.Add(new Member(field, field, null));
            if (type.BaseType is { } baseType)
                members.AddRange(All(baseType));
            return ByType[type] = [.. members];
        }
    }

    public static Member Named(Type type, string name)
    {
        var all = All(type);
        return Array.Find(all, member => member.Name == name)
            ?? Array.Find(all, member => member.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            ?? throw ContentException.Unknown($"field of {type.Name} named", name, all.Select(member => member.Name));
    }

    public object? Get(object owner) => _field != null ? _field.GetValue(owner) : _property!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (_field != null)
            _field.SetValue(owner, value);
        else
            _property!.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    /// <summary>
    /// Returns a function that reads the member without boxing the value, because animation clips call it in every frame.
    /// </summary>
    public Func<object, T> Getter<T>() => (Func<object, T>)(_getter ??= Compile<Func<object, T>>(code => EmitGet(code, OpCodes.Ldarg_0)));

    public Action<object, T> Setter<T>() => (Action<object, T>)(_setter ??=
        Compile<Action<object, T>>(code => EmitSet(code, OpCodes.Ldarg_0, () => code.Emit(OpCodes.Ldarg_1))));

    /// <summary>Compiles one method that copies all these members from its first argument to its second.</summary>
    public static Action<object, object> CompileCopy(Member[] members) => Compile<Action<object, object>>(code =>
    {
        foreach (var member in members)
        {
            // If the member holds the same reference in both objects, it isn't set, because a property's setter may do more than store the
            // value.
            var unchanged = code.DefineLabel();
            if (!member.Type.IsValueType)
            {
                member.EmitGet(code, OpCodes.Ldarg_0);
                member.EmitGet(code, OpCodes.Ldarg_1);
                code.Emit(OpCodes.Beq, unchanged);
            }
            member.EmitSet(code, OpCodes.Ldarg_1, () => member.EmitGet(code, OpCodes.Ldarg_0));
            code.MarkLabel(unchanged);
        }
    });

    static T Compile<T>(Action<ILGenerator> emit) where T : Delegate
    {
        var signature = typeof(T).GetMethod(nameof(Action.Invoke))!;
        var parameters = Array.ConvertAll(signature.GetParameters(), parameter => parameter.ParameterType);
        var method = new DynamicMethod(nameof(Member), signature.ReturnType, parameters, restrictedSkipVisibility: true);
        var code = method.GetILGenerator();
        emit(code);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<T>();
    }

    void EmitGet(ILGenerator code, OpCode owner)
    {
        code.Emit(owner);
        code.Emit(OpCodes.Castclass, Owner);
        if (_field != null)
            code.Emit(OpCodes.Ldfld, _field);
        else
            code.Emit(OpCodes.Callvirt, _property!.GetMethod!);
    }

    void EmitSet(ILGenerator code, OpCode owner, Action emitValue)
    {
        code.Emit(owner);
        code.Emit(OpCodes.Castclass, Owner);
        emitValue();
        if (_field != null)
            code.Emit(OpCodes.Stfld, _field);
        else
            code.Emit(OpCodes.Callvirt, _property!.SetMethod!);
    }
}

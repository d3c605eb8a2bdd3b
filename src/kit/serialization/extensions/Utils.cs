using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Zentro.Utilities;

/// <summary>
/// Finds types and members by base class or attribute. Each search goes through all types of the game, so keep the result.
/// </summary>
public static class Utils
{
    /// <summary>
    /// Finds the types that derive from a type and, unless <paramref name="exclude"/> is true, that type itself. Abstract types are found
    /// too, so check each with <see cref="IsInstanceReadyType"/> before you create an instance.
    /// </summary>
    public static IEnumerable<Type> FindInheritorTypes(Type type, bool exclude, bool wholeApplication) =>
        GetAllTypes(type, wholeApplication).Where(found => type.IsAssignableFrom(found) && !(exclude && found == type));

    public static IEnumerable<Type> FindInheritorTypes<T>(bool exclude, bool wholeApplication) =>
        FindInheritorTypes(typeof(T), exclude, wholeApplication);

    public static bool IsInstanceReadyType([NotNullWhen(true)] this Type? type) => type is { IsAbstract: false, IsGenericParameter: false };

    public static T? GetAttribute<T>(this Type type) where T : Attribute => type.GetCustomAttributes<T>(inherit: true).FirstOrDefault();

    public static IEnumerable<(MethodInfo method, A attribute)> GetAllMethodsWithAttribute<A>(BindingFlags flags) where A : Attribute =>
        GetAllMembersWithAttribute<MethodInfo, A>(type => type.GetMethods(flags));

    public static IEnumerable<(FieldInfo field, A attribute)> GetAllFieldsWithAttribute<A>(BindingFlags flags) where A : Attribute =>
        GetAllMembersWithAttribute<FieldInfo, A>(type => type.GetFields(flags));

    /// <summary>Creates an instance of the type. Returns null if it isn't a <typeparamref name="T"/>.</summary>
    public static T? Emit<T>(this Type type, params object?[] args) => Activator.CreateInstance(type, args) is T made ? made : default;

    /// <summary>
    /// Creates one instance of each class that is derived from <typeparamref name="T"/> and has a constructor without parameters.
    /// </summary>
    public static T[] EmitInheritors<T>() =>
        [.. Types.Derived<T>().Where(type => type.GetConstructor(Type.EmptyTypes) is not null).Select(type => type.Emit<T>()!)];

    public static IEnumerable<T> ForEachValues<T>(params T[] values) => values;

    static IEnumerable<Type> GetAllTypes(Type contextType, bool wholeApplication) =>
        wholeApplication ? Types.All : Types.All.Where(type => type.Assembly == contextType.Assembly);

    static IEnumerable<(M, A)> GetAllMembersWithAttribute<M, A>(Func<Type, M[]> getMembers) where M : MemberInfo where A : Attribute =>
        from member in GetAllTypes(typeof(A), wholeApplication: true).SelectMany(getMembers)
        where member.IsDefined(typeof(A), inherit: true)
        select (member, member.GetCustomAttribute<A>(inherit: true)!);
}

/// <summary>An element that can be marked as the default one of a collection.</summary>
public interface IDefault
{
    bool isDefault { get; }
}

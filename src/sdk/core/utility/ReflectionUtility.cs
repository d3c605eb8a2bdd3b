using System.Reflection;
using System.Text.RegularExpressions;
using Pelagon.Diagnostics;

namespace Pelagon;

/// <summary>A name that the type had in an earlier release. Stored data may still contain it.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface, AllowMultiple = true, Inherited = false)]
public sealed class FormerlyKnownAsAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Finds, examines and instantiates types. Searches cover only the types that the engine has registered.</summary>
public static partial class ReflectionUtility
{
    static Dictionary<string, Type> FormerTypeNamesMap => field ??= GetAllTypes()
        .SelectMany(type => type.GetCustomAttributes<FormerlyKnownAsAttribute>(), (type, former) => (former.Name, type))
        .ToDictionary();

    public static IReadOnlyList<Type> GetAllTypes() => Types.All;

    /// <summary>Finds a type by its full name. An assembly name after the type name is ignored.</summary>
    public static Type? GetType(string? fullName) =>
        WithoutAssembly(fullName ?? "") is var name && Types.Named(name) is { } type && type.FullName == name ? type : null;

    public static bool TryGetType(string? fullName, out Type? type) => (type = GetType(fullName)) != null;

    public static Type? GetTypeIncludingFormerNames(string? typeName)
    {
        var type = Find(typeName ?? "");
        if (type is null && typeName?.Contains("]]") == true)
        {
            Exceptions.Throw(new ArgumentException(
                $"Invalid type name exception for type '{typeName}'. Generic types names are required to have assembly name specified"));
        }
        return type;
    }

    public static void AddFormerTypeName(Type type, string previousName) => FormerTypeNamesMap[WithoutAssembly(previousName)] = type;

    public static string StripAssemblyFullyQualifiedTypeName(string name) => AssemblyDetails().Replace(name, "");

    /// <summary>Returns null if the type is unknown.</summary>
    public static object? CreateInstance(string? typeFullName, params object?[] args) =>
        CreateInstance(GetTypeIncludingFormerNames(typeFullName), args);

    public static object? CreateInstance(Type? type, params object?[] args) =>
        type is null ? null : Activator.CreateInstance(type, type.IsAssignableTo(typeof(DataAsset)) ? [] : args);

    public static T CreateInstance<T>(params object?[] args) => (T)CreateInstance(typeof(T), args)!;

    /// <summary>Returns the types that derive from baseType or implement it, sorted by their full names.</summary>
    public static List<Type> GetInheritingTypes(
        Type baseType, bool includeAbstract = false, bool includeInterfaces = false, Assembly? assembly = null,
        IEnumerable<Type>? excludingDerivingFrom = null, bool includeBaseType = false) =>
    [
        .. GetAllTypes().Where(type => InheritsOrImplements(type, baseType)
            && (type != baseType || includeBaseType)
            && (type.IsInterface ? includeInterfaces : includeAbstract || !type.IsAbstract)
            && (assembly is null || type.Assembly == assembly)
            && excludingDerivingFrom?.Any(excluded => InheritsOrImplements(type, excluded)) != true),
    ];

    /// <summary>If <paramref name="baseType"/> is a generic type without type arguments, any arguments match.</summary>
    public static bool InheritsOrImplements(Type type, Type baseType) =>
        baseType.IsGenericTypeDefinition ? ClosedForm(type, baseType) != null : type.IsAssignableTo(baseType);

    public static bool IsListOrArray(Type type) => type.IsArray || InheritsOrImplements(type, typeof(IList<>));

    public static bool IsDictionary(Type type) => InheritsOrImplements(type, typeof(IDictionary<,>));

    /// <summary>Returns the element type of a collection, or null if the type is not a collection.</summary>
    public static Type? GetArrayTypeElementType(Type type) =>
        type.IsArray ? type.GetElementType() : ClosedForm(type, typeof(IEnumerable<>))?.GenericTypeArguments.FirstOrDefault();

    public static object? GetDefaultValue(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    /// <summary>Returns the instance fields of the type, then those of its base types.</summary>
    public static List<FieldInfo> GetAllFieldsForType(Type type) =>
    [
        .. WithBases(type).SelectMany(each =>
            each.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)),
    ];

    /// <summary>Finds a type by its current name or a former one. Returns null if there is none.</summary>
    internal static Type? Find(string name)
    {
        if (name.Contains('['))
            return TryMappingGenericType(name);
        return name == "" ? null : GetType(name) ?? FormerTypeNamesMap.GetValueOrDefault(WithoutAssembly(name));
    }

    static Type? TryMappingGenericType(string name)
    {
        return System.Reflection.Metadata.TypeName.TryParse(name, out var parsed) ? Map(parsed) : null;

        static Type? Map(System.Reflection.Metadata.TypeName typeName)
        {
            if (!typeName.IsConstructedGenericType)
                return typeName.IsSimple ? Find(typeName.FullName) : null;
            var arguments = typeName.GetGenericArguments().Select(Map).ToArray();
            try
            {
                return Map(typeName.GetGenericTypeDefinition()) is { IsGenericTypeDefinition: true } open
                    ? open.MakeGenericType(arguments!)
                    : null;
            }
            catch (ArgumentException)
            {
                // A type argument is unknown, or isn't allowed for this type.
                return null;
            }
        }
    }

    static string WithoutAssembly(string name) => name.Split(',')[0].Trim();

    static Type? ClosedForm(Type type, Type definition) => WithBases(type).Concat(type.GetInterfaces())
        .FirstOrDefault(each => each.IsGenericType && each.GetGenericTypeDefinition() == definition);

    static IEnumerable<Type> WithBases(Type type)
    {
        for (var each = type; each != null; each = each.BaseType)
            yield return each;
    }

    [GeneratedRegex(@", ((Culture|PublicKeyToken)=\w*)|(, Version=\d+.\d+.\d+.\d+)")]
    private static partial Regex AssemblyDetails();
}

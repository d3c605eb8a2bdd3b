/*
 * Looks up the type by name on first use and keeps it, so a later change of className has no
 * effect once a type was found.
 */
namespace Zentro;

/// <summary>Creates objects of a class whose name comes from a template or data file.</summary>
public sealed class TypeSelector
{
    public const string nullClassName = "<null>";

    public string className = nullClassName;
    public string assemblyName = "";

    Type? type;

    public string GetTypeName() => assemblyName.Length > 0 ? $"{className}, {assemblyName}" : className;

    public Type? GetSelectedType()
    {
        // A name that can't be found is replaced by nullClassName, so the search isn't repeated on
        // each call.
        if (type is null && className != nullClassName && (type = Types.Named(GetTypeName())) is null)
            className = nullClassName;
        return type;
    }

    /// <summary>
    /// Returns null if no type is selected or it isn't a T. Arguments that match no constructor
    /// throw an exception.
    /// </summary>
    public T? Emit<T>(params object[] arguments) where T : class =>
        GetSelectedType() is { } selected && selected.IsAssignableTo(typeof(T)) ? (T?)Activator.CreateInstance(selected, arguments) : null;

    public override string ToString() => GetTypeName();
}

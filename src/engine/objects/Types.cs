using System.Reflection;

namespace Gemtide.Engine;

/// <summary>The types that content files can name: those of the engine and of registered assemblies.</summary>
public static class Types
{
    static readonly Lock Gate = new();
    static readonly List<Assembly> Assemblies = [typeof(Types).Assembly];
    static Index? _index;

    /// <summary>All types, in the order of their full names.</summary>
    public static IReadOnlyList<Type> All => Current.All;

    internal static Assembly[] Registered
    {
        get
        {
            lock (Gate)
                return [.. Assemblies];
        }
    }

    static Index Current
    {
        get
        {
            lock (Gate)
                return _index ??= new Index(Assemblies);
        }
    }

    public static void Register(Assembly assembly)
    {
        lock (Gate)
        {
            if (Assemblies.Contains(assembly))
                return;
            Assemblies.Add(assembly);
            _index = null;
        }
    }

    /// <summary>Finds a type by its full name, by "full name, assembly", or by a short name that no other type has.</summary>
    public static Type? Named(string name) => Named(name, typeof(object));

    /// <summary>Like <see cref="Named(string)"/>, but considers only types that can be assigned to <paramref name="baseType"/>.</summary>
    public static Type? Named(string name, Type baseType)
    {
        var comma = name.IndexOf(',');
        if (!Current.ByName.TryGetValue(comma < 0 ? name : name[..comma].Trim(), out var candidates))
            return null;

        var fitting = candidates.FindAll(baseType.IsAssignableFrom);
        return fitting.Count == 1 ? fitting[0] : fitting.Find(type => type.FullName == name);
    }

    /// <summary>All classes and structs that are a <typeparamref name="T"/> and can be created.</summary>
    public static List<Type> Derived<T>() => Derived(typeof(T));

    public static List<Type> Derived(Type baseType) =>
        Current.All.FindAll(type => baseType.IsAssignableFrom(type) && !type.IsAbstract && !type.ContainsGenericParameters);

    sealed class Index
    {
        public Index(List<Assembly> assemblies)
        {
            // The game waits for this index when it starts. To save time, the registered assemblies load their types in parallel.
            foreach (var assembly in assemblies.Skip(1))
                Task.Run(assembly.GetTypes);
            foreach (var assembly in assemblies)
                All.AddRange(assembly == typeof(Types).Assembly ? assembly.GetExportedTypes() : assembly.GetTypes());
            All.RemoveAll(type => type.FullName!.Contains('<'));
            All.Sort((a, b) => string.CompareOrdinal(a.FullName, b.FullName));
            foreach (var type in All)
            {
                Add(type.FullName!, type);
                if (type.Name != type.FullName)
                    Add(type.Name, type);
            }
        }

        public List<Type> All { get; } = [];
        public Dictionary<string, List<Type>> ByName { get; } = [];

        void Add(string name, Type type)
        {
            if (!ByName.TryGetValue(name, out var types))
                ByName[name] = types = [];
            types.Add(type);
        }
    }
}

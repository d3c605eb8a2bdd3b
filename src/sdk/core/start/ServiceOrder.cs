using System.Text;

namespace Pelagon.Initialization;

/// <summary>Finds the services among the given types, and sorts them so that each comes after the services that it depends on.</summary>
sealed class ServiceOrder
{
    readonly List<CoreServiceInitializer> _services;
    readonly Type[] _slotTypes;

    public ServiceOrder(IEnumerable<Type> types, Config config)
    {
        var candidates = types.Where(typeof(ICoreService).IsAssignableFrom).ToList();
        _slotTypes = [.. candidates.Where(type => type.IsInterface && type.IsDefined(typeof(ServiceTypeKeyAttribute), inherit: false))];
        _services =
        [
            .. candidates.Where(type => !type.IsAbstract && !_slotTypes.Any(type.IsAssignableTo))
                .Select(type => new TypeCoreServiceInitializer(type)),
            .. _slotTypes.Select(type => new TypeConfigurableCoreServiceInitializer(type, config)).Where(slot => slot.ServiceType != null),
        ];
    }

    /// <summary>False if Sort has found a required service that is missing or exists more than once.</summary>
    public bool CanInitialize { get; private set; } = true;

    public List<CoreServiceInitializer> Sort()
    {
        try
        {
            return _services.TopologicalSort(DependenciesOf, throwOnCycle: true);
        }
        catch (InvalidOperationException cycle)
        {
            throw new InvalidOperationException("Core initialization failed. Cyclic dependency between services found. "
                + $"Details can be found in inner exception:\n'{cycle.Message}'", cycle);
        }
    }

    IEnumerable<CoreServiceInitializer> DependenciesOf(CoreServiceInitializer service)
    {
        if (service.RequiredServices is { } required && required.Any(type => Matching([type]).Count != 1))
        {
            CanInitialize = false;
            Log.Error(() => DescribeWrongRequirements(service, required));
        }
        if (service is { RequiredServices: null, InitializeAfterServices: null })
            return Matching(_slotTypes);
        return Matching(service.InitializeAfterServices ?? []).Concat(Matching(service.RequiredServices ?? []));
    }

    List<CoreServiceInitializer> Matching(Type[] types) => _services.FindAll(service => types.Any(service.IsMatchingDependency));

    string DescribeWrongRequirements(CoreServiceInitializer service, Type[] required)
    {
        var text = new StringBuilder(
            $"Cannot Initialize Core. Services required by '{service.ServiceType!.FullName}' are not set up correctly.");
        var missing = Array.FindAll(required, type => Matching([type]).Count == 0);
        if (missing.Length > 0)
            text.Append($"\nMissing required services: {string.Join(", ", missing.Select(type => $"'{type.FullName}'"))}.");
        var redundant = Array.FindAll(required, type => Matching([type]).Count > 1);
        if (redundant.Length > 0)
            text.Append("\nRedundant implementations found of required service types:");
        foreach (var type in redundant)
            text.Append($"\n'{type.FullName}': ").AppendJoin("", Matching([type]).Select(match => $"'{match}', "));
        return $"{text}\nCheck Service Facade Config Node, install missing services or remove redundant implementations of services.";
    }
}

using System.Reflection;

namespace Gemtide.Pack;

/// <summary>
/// Finds fields that a template has to fill and doesn't: fields that may not be null and that no code writes. Also finds events of
/// animation clips that call a missing method. Nothing is reported for a template that others include, because they may add what it lacks.
/// </summary>
sealed class TemplateCheck : ITemplateWatcher
{
    const byte LoadFieldAddress = 0x7C, StoreField = 0x7D, FieldTable = 0x04, MemberTable = 0x0A;

    readonly Dictionary<Type, FieldInfo[]> _required = [];
    readonly Dictionary<Module, HashSet<int>> _written = [];
    readonly NullabilityInfoContext _nullability = new();
    readonly HashSet<string> _included = [];
    readonly List<(string File, Problem Problem)> _found = [];

    public IEnumerable<Problem> Problems => _found.Where(found => !_included.Contains(found.File)).Select(found => found.Problem);

    public void Included(string file) => _included.Add(file);

    public void Filled(string file, Component component, Element element)
    {
        foreach (var clip in (component as Animator)?.Clips ?? [])
            foreach (var each in clip.Events)
                CheckEvent(file, component, each);

        var missing = Of(component.GetType())
            .Where(field => field.GetValue(component) is null && !IsNamed(field, element)).Select(field => field.Name).ToList();
        if (missing.Count == 0)
            return;
        var place = element.Place.File == file ? element.Place : new Place(file, 1);
        _found.Add((file, new Problem(place, $"{component.GetType().Name} on \"{component.Name}\" needs {string.Join(", ", missing)}")));
    }

    void CheckEvent(string file, Component animator, ClipEvent each)
    {
        try
        {
            each.CallOn(animator.Object);
        }
        catch (ContentException wrong)
        {
            _found.Add((file, new Problem(each.Place, wrong.Message)));
        }
    }

    // Whether the template gives the field a value. If the field is still null, the value is invalid, and that has been reported already.
    static bool IsNamed(FieldInfo field, Element element) =>
        element.Settings.Exists(setting => setting.Value != "" && setting.Name.Equals(field.Name, StringComparison.OrdinalIgnoreCase));

    FieldInfo[] Of(Type type)
    {
        if (type.Assembly == typeof(Component).Assembly)
            return [];
        if (!_required.TryGetValue(type, out var fields))
            _required[type] = fields = [.. type.GetFields(Member.Declared).Where(IsRequired), .. Of(type.BaseType!)];
        return fields;
    }

    bool IsRequired(FieldInfo field) => !field.FieldType.IsValueType && !field.IsInitOnly
        && _nullability.Create(field).ReadState == NullabilityState.NotNull && !WrittenIn(field.Module).Contains(field.MetadataToken);

    // Searches the compiled code for instructions that write a field. Other bytes can look like such an instruction. Then a field that
    // nothing fills may go unreported, but no field is reported wrongly.
    HashSet<int> WrittenIn(Module module)
    {
        if (_written.TryGetValue(module, out var written))
            return written;
        _written[module] = written = [];
        foreach (var method in module.GetTypes().SelectMany(type => type.GetMethods(Member.Declared | BindingFlags.Static)))
        {
            var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
            for (var i = 0; i + 4 < code.Length; i++)
                if (code[i] is LoadFieldAddress or StoreField && code[i + 4] is FieldTable or MemberTable)
                    written.Add(Definition(method, BitConverter.ToInt32(code, i + 1)));
        }
        return written;
    }

    static int Definition(MethodInfo user, int token)
    {
        try
        {
            return token >> 24 == FieldTable
                ? token
                : user.Module.ResolveField(token, user.DeclaringType!.GetGenericArguments(), user.GetGenericArguments())!.MetadataToken;
        }
        catch (ArgumentException)
        {
            return 0;
        }
    }
}

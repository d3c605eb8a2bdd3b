using System.Collections;
using System.Reflection;
using System.Runtime.Serialization;
using Pelagon.Diagnostics;

namespace Pelagon;

/// <summary>
/// Fills the fields of an object from a tree. The object is new, or an existing one that a patch
/// changes. If a value can't be read, only its own field is skipped.
/// </summary>
public sealed partial class JsonDeserializer(StringNullTreatment stringNullTreatment = default)
{
    readonly Dictionary<Type, List<FieldInfo>> _fieldCache = [];
    bool _isPatching;
    FieldInfo? _field;

    public object? DeserializeFromPropertyTree(Type? type, PropertyTree? tree)
    {
        if (tree != null && type != null)
            return Read(type, tree, current: null);
        Exceptions.Throw(new ArgumentException(
            tree is null ? "Property tree cannot be null" : "Type cannot be null when deserializing object"));
        return null;
    }

    /// <summary>
    /// Applies a patch to an existing object. Changes only the fields that the patch contains, and notifies the changed objects.
    /// </summary>
    public void UpdateContents(object target, PropertyTree patch)
    {
        _isPatching = true;
        Read(target.GetType(), patch, target);
    }

    // A tree can name the class to create. Trees may come from outside the app, so only classes that fit the declared type are allowed. If
    // the declared type is System.Object, every class would fit, so the class or the field must also be marked with
    // EncodeInstanceTypeToJson.
    Type InstanceTypeOf(PropertyTree tree, Type declared)
    {
        if (tree.Properties.GetValueOrDefault(JsonUtility.InstanceTypeKey)?.Value is not { Length: > 0 } name)
            return declared;
        if (ReflectionUtility.Find(name) is { } named && named.IsAssignableTo(declared)
            && (declared != typeof(object) || JsonUtility.EncodesInstanceType(named) || JsonUtility.EncodesInstanceType(_field)))
            return named;
        Log.Error($"'{name}' is no known kind of {declared}, which is read instead.");
        return declared;
    }

    static object? Create(Type type)
    {
        if (type == typeof(object))
            return new Dictionary<string, object?>();
        if (type.IsInterface && ReflectionUtility.GetArrayTypeElementType(type) is { } element)
            type = typeof(List<>).MakeGenericType(element);
        var isRecord = !type.IsAbstract && !type.ContainsGenericParameters && !IsScalar(type);
        if (isRecord && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null))
            return ReflectionUtility.CreateInstance(type);
        Log.Error($"Can't deserialize as object of type {type}");
        return null;
    }

    // When a patch is undone, the keys that it had added become null. A field that can't be null gets its default value instead.
    static object? Cleared(FieldInfo field, object? newRecord) =>
        new NullabilityInfoContext().Create(field).WriteState == NullabilityState.Nullable ? null : field.GetValue(newRecord);

    /// <summary>Returns the value from the tree, or the current value if the tree can't be read.</summary>
    object? Read(Type declared, PropertyTree tree, object? current)
    {
        var type = InstanceTypeOf(tree, Nullable.GetUnderlyingType(declared) ?? declared);
        if (type == typeof(PropertyTree))
            return tree;
        if (_isPatching && current is IExternalUpdateController { WantsExternalUpdates: false })
            return current;
        // If the field already contains an object, that object is kept and filled. A collection
        // is replaced by a new one, unless a patch is applied.
        var kept = type.IsInstanceOfType(current) && (_isPatching || current is not IEnumerable) ? current : null;
        if (kept is null && type.IsArray)
            return ReadArray(type, tree);
        if ((kept ?? Create(type == typeof(object) && tree.HasSequentialLayout ? typeof(List<object>) : type)) is not { } target)
            return current;
        switch (target)
        {
            case ICustomJsonSerialization custom:
                custom.Deserialize(tree);
                break;
            case IDictionary map:
                FillDictionary(map, tree);
                break;
            case IList list when kept != null:
                PatchList(list, tree);
                break;
            case IEnumerable when ReflectionUtility.GetArrayTypeElementType(target.GetType()) is { } element:
                AddElements(target, element, tree);
                break;
            default:
                FillFields(target, tree, isLive: _isPatching && kept != null);
                break;
        }
        return target;
    }

    object? ReadMember(Type type, PropertyTree tree, string key, object? current, string name)
    {
        if (tree.PropertyTrees.TryGetValue(key, out var inner))
            return Read(type, inner, current);
        if (IsNull(tree, key))
            return ReflectionUtility.GetDefaultValue(type);
        var text = tree.Properties[key].Value ?? JsonProperty.NullText;
        if (TryParseValueType(type, text, out var value))
            return value;
        Log.Error($"Can't parse and match type for field: {name} with value '{text}'");
        return current;
    }

    bool IsNull(PropertyTree tree, string key)
    {
        var comparison = _isPatching ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        return stringNullTreatment == StringNullTreatment.Default && tree.Properties.TryGetValue(key, out var leaf)
            && JsonProperty.NullText.Equals(leaf.Value ?? JsonProperty.NullText, comparison);
    }

    object? ReadElement(Type type, PropertyTree tree, string key, object? current = null) =>
        ReadMember(type, tree, key, current, $"array[{key}]") ?? ReflectionUtility.GetDefaultValue(type);

    Array ReadArray(Type type, PropertyTree tree)
    {
        var element = type.GetElementType()!;
        var lengths = new int[type.GetArrayRank()];
        var row = tree;
        for (var axis = 0; axis < lengths.Length; axis++, row = row?.PropertyTrees.Values.FirstOrDefault())
            lengths[axis] = row?.Keys.Count() ?? 0;
        var array = Array.CreateInstance(element, lengths);
        FillRow(tree, []);
        return array;

        void FillRow(PropertyTree? source, int[] above)
        {
            foreach (var (index, key) in source?.Keys.Take(lengths[above.Length]).Index() ?? [])
            {
                if (above.Length + 1 < lengths.Length)
                    FillRow(source!.PropertyTrees.GetValueOrDefault(key), [.. above, index]);
                else
                    array.SetValue(ReadElement(element, source!, key), [.. above, index]);
            }
        }
    }

    void AddElements(object collection, Type element, PropertyTree tree)
    {
        var add = collection.GetType().GetMethod(nameof(IList.Add), [element]);
        foreach (var key in tree.Keys)
            add?.Invoke(collection, [ReadElement(element, tree, key)]);
    }

    void PatchList(IList list, PropertyTree patch)
    {
        var element = ReflectionUtility.GetArrayTypeElementType(list.GetType()) ?? typeof(object);
        var keys = patch.Keys.Where(key => ushort.TryParse(key, out _)).ToList();
        var needed = keys.Count == 0 ? 0 : keys.Max(int.Parse) + 1;
        if (needed > list.Count && list.IsFixedSize)
        {
            Log.Error("Dynamic expansion of arrays is not supported through reflection. Array will not be updated!");
            return;
        }
        while (list.Count < needed)
            list.Add(ReflectionUtility.GetDefaultValue(element));
        foreach (var key in keys)
            list[int.Parse(key)] = ReadElement(element, patch, key, list[int.Parse(key)]);
    }

    void FillDictionary(IDictionary map, PropertyTree tree)
    {
        if (map.GetType().GenericTypeArguments is not [var keyType, var valueType] || !JsonUtility.IsKeyType(keyType))
        {
            Log.Error($"Can't update contents in dictionary of type <{map.GetType()}>. The key needs to be a string, enum, or a primitive");
            return;
        }
        foreach (var key in tree.Keys)
        {
            if (TryParseValueType(keyType, key, out var parsed))
                map[parsed!] = ReadElement(valueType, tree, key, map[parsed!]);
            else
                Log.Error($"Can't parse and match type for field: key with value '{key}'");
        }
    }

    void FillFields(object record, PropertyTree tree, bool isLive)
    {
        var type = record.GetType();
        if (!_fieldCache.TryGetValue(type, out var fields))
            _fieldCache[type] = fields = JsonUtility.GetSerializableFields(type);
        var holder = _field;
        foreach (var key in tree.Keys.Where(key => key != JsonUtility.InstanceTypeKey))
        {
            if ((_field = fields.Find(each => each.Name == key) ?? fields.Find(each => JsonUtility.AliasOf(each) == key)) is { } field)
            {
                field.SetValue(record, IsNull(tree, key)
                    ? Cleared(field, isLive ? Create(type) : record)
                    : ReadMember(field.FieldType, tree, key, field.GetValue(record), key));
            }
            else if (isLive)
            {
                Log.Error($"Could not find field `{key}` for object of type <{type.FullName}>");
            }
        }
        _field = holder;
        if (isLive)
            (record as IExternalUpdateNotifier)?.UpdatedExternally();
        else
            (record as IDeserializationCallback)?.OnDeserialization(null);
    }
}

/*
 * Keeps an extra property tree beside a configuration node and stores it as JSON text. The tree is
 * parsed on first use. Later edits reach the text only if MarkDirty was called before
 * UpdateIfDirty, which OnWillSerialize runs too.
 */
namespace Pelagon;

public interface IGenericDataProvider
{
    PropertyTree GenericData { get; }

    void MarkDirty();
    void UpdateIfDirty();
    PropertyTree? GetGenericData(string path);
    PropertyTree GetOrCreateGenericData(string path);
}

/// <summary>A part of the configuration with an extra property tree, which is stored as JSON text.</summary>
public abstract class SerializedConfigNode : ConfigNode, IGenericDataProvider
{
    public string serializedGenericData = "";
    bool _isDirty;

    public PropertyTree GenericData => field ??= Json.GetPropertyTreeFromJson(serializedGenericData);

    public void MarkDirty() => _isDirty = true;

    public void UpdateIfDirty()
    {
        if (_isDirty)
            serializedGenericData = Json.GetJsonFromPropertyTree(GenericData);
        _isDirty = false;
    }

    /// <summary>
    /// Checking first avoids the warning that GetPropertyTree logs when a path can't be resolved.
    /// </summary>
    public PropertyTree? GetGenericData(string path) =>
        GenericData.ContainsPropertyTreeKey(path) ? GenericData.GetPropertyTree(path) : null;

    public PropertyTree GetOrCreateGenericData(string path) => GenericData.GetOrCreatePropertyTree(path);

    public override void OnWillSerialize() => UpdateIfDirty();
}

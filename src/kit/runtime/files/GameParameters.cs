/*
 * Holds the game's parameters as modules that are looked up by type. Instance loads them through
 * PropertyStorage on first use. Both the constructor and Deserialize call AddMissingModules, which
 * finds module types by itself, so a new module needs no registration, only a class with a public
 * parameterless constructor.
 */
namespace Zentro;

/// <summary>
/// Parameters from a file that comes with the game, grouped into modules. A module that is missing from the file has its default values.
/// </summary>
public sealed class GameParameters : IPropertyStorage
{
    readonly List<Module> modules = [];

    public GameParameters() => AddMissingModules();

    public static GameParameters Instance => field ??= PropertyStorage.Load<GameParameters>();

    public string FileName => "GameParameters.zs";
    public TextCatalog Catalog => TextCatalog.StreamingAssets;
    public bool Encrypted => true;

    public static T? GetModule<T>() where T : Module => Instance.modules.CastOne<T>();

    public IReadOnlyList<Module> GetModules() => modules;

    public void Serialize(Writer writer) => writer.Write("modules", modules);

    public void Deserialize(Reader reader)
    {
        modules.Reuse(reader.ReadCollection<Module>("modules").NotNull());
        // The file's list may lack some module types, and GetModule relies on finding them, so the
        // gaps are filled again after reading.
        AddMissingModules();
    }

    void AddMissingModules()
    {
        // Types that are already present are skipped, which keeps the values read from the file.
        foreach (var type in Types.Derived<Module>().Where(type => !modules.ContainsType(type)))
            modules.Add((Module)Activator.CreateInstance(type)!);
    }

    public abstract class Module : ISerializable
    {
        public abstract string GetName();

        public abstract void Serialize(Writer writer);

        public abstract void Deserialize(Reader reader);
    }
}

public sealed class GameParametersGeneral : GameParameters.Module
{
    public string? privacyPolicyURL;
    public float maxDeltaTime = 1f / 30;

    public override string GetName() => "General";

    public override void Serialize(Writer writer)
    {
        // The key in the file differs from the field's name. Deserialize must use the same key, or
        // the stored value isn't found.
        writer.Write("privacyPolicy", privacyPolicyURL);
        writer.Write("maxDeltaTime", maxDeltaTime);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("privacyPolicy", ref privacyPolicyURL);
        reader.Read("maxDeltaTime", ref maxDeltaTime);
    }
}

namespace Zentro;

public sealed class ProjectSettings : IPropertyStorage
{
    public int buildCode;
    public string? versionName;
    public string? appStoreAppID;
    public string? supportEmail;

    public string FileName => "ProjectSettings.zs";
    public TextCatalog Catalog => TextCatalog.StreamingAssets;
    public bool Encrypted => true;
    public string Version => versionName ?? "";

    public void Serialize(Writer writer)
    {
        writer.Write("buildCode", buildCode);
        writer.Write("versionName", versionName);
        writer.Write("appStoreAppID", appStoreAppID);
        writer.Write("supportEmail", supportEmail);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("buildCode", ref buildCode);
        reader.Read("versionName", ref versionName);
        reader.Read("appStoreAppID", ref appStoreAppID);
        reader.Read("supportEmail", ref supportEmail);
    }
}

/*
 * Describes which store and platform a configuration field applies to, and turns a platform name
 * from text into its enum value.
 */
namespace Pelagon.ApplicationMetadata;

public enum Store { ios, google_play, amazon, samsung, huawei, xiaomi, invalid }

public enum StorePlatform { Unknown, Any, None, Apple, Android, WebGL, NintendoSwitch, DesktopWindows, DesktopMac }

/// <summary>Marks a configuration field whose value depends on the store that the app is built for.</summary>
public sealed class ImportedIdAttribute(string fieldId, StorePlatform storePlatform = StorePlatform.Any) : FieldMarkAttribute
{
    public const string Store = "store", VariantName = "variant_name", Platform = "variant_platform";

    public string FieldId => fieldId;
    public StorePlatform StorePlatform => storePlatform;
}

public sealed class ImportedIdPlatformConstraintAttribute(StorePlatform storePlatform) : FieldMarkAttribute
{
    public StorePlatform StorePlatform => storePlatform;
}

public static class StorePlatformExtensions
{
    public static StorePlatform StorePlatformFromString(string platformName)
    {
        // The names come in the order of their values, and the values count up from 0, so the
        // index is also the enum value: "webgl" gives 5, which is WebGL. Explicit values on the
        // members could break this.
        var index = Array.FindIndex(Enum.GetNames<StorePlatform>(), name => name.Equals(platformName, StringComparison.OrdinalIgnoreCase));
        if (index < 0)
            Log.Error($"[StorePlatformExtensions] Could not find platform {platformName}");
        // FindIndex gives -1 when no name matches, also for null, and the result is then Unknown.
        return (StorePlatform)Math.Max(index, 0);
    }
}

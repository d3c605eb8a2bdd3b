namespace Pelagon.Diagnostics;

public sealed class DiagnosticsConfig : ConfigNode
{
    public const string ConfigKey = "diagnostics";

    public bool throwExceptions = true;

    public override string Key => ConfigKey;
}

/// <summary>Throws exceptions for mistakes in the calling code, or only logs them if the configuration says so.</summary>
public static class Exceptions
{
    static SmartProperty<string>? _throwExceptions;

    public static event Action<Exception>? WouldThrow;

    public static void Initialize(PropertyTree? diagnostics) =>
        _throwExceptions = diagnostics?.GetProperty(nameof(DiagnosticsConfig.throwExceptions), "true");

    public static void Deinitialize() => _throwExceptions = null;

    public static void Throw(Exception error)
    {
        if (_throwExceptions is null || "true".Equals(_throwExceptions.Value, StringComparison.OrdinalIgnoreCase))
            throw error;
        WouldThrow?.Invoke(error);
        EngineLog.Error($"Exception has not been thrown! {error.Message}");
    }
}

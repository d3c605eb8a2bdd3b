namespace Zentro;

/// <summary>Describes a compiler symbol, which build tools can switch on. In the running game, it has no effect.</summary>
public abstract class ScriptingDefineSymbolBase
{
    public enum Platform { Unknown, Windows, OSX, Linux, Android, iOS, tvOS, PS4, XboxOne, Switch, Stadia, CloudRendering, Lumin, Web }

    public bool state;

    /// <summary>Unknown in the running game: only the build tools know for which platform they build.</summary>
    public static Platform CurrentPlatform => Platform.Unknown;

    public bool IsEnabled => state && CurrentPlatform != Platform.Unknown && GetSupportedPlatforms().Contains(CurrentPlatform);

    public abstract string GetSybmol();

    public virtual Platform[] GetSupportedPlatforms() => [Platform.Unknown];
}

public abstract class ScriptingDefineSymbol : ScriptingDefineSymbolBase;

/// <summary>A symbol that the build tools switch on if they find its packages and namespaces.</summary>
public abstract class ScriptingDefineSymbolAuto(string symbol, string[]? packages = null, string[]? namespaces = null)
    : ScriptingDefineSymbolBase
{
    public override string GetSybmol() => symbol;

    public string[] GetRequiredPackageIDs() => packages ?? [];

    public string[] GetRequiredNamespaces() => namespaces ?? [];
}

public sealed class EngineIAPSymbol() : ScriptingDefineSymbolAuto("ENGINE_IAP", ["engine.purchasing"]);

public sealed class EngineAdsSymbol() : ScriptingDefineSymbolAuto("ENGINE_ADS", ["engine.ads"]);

public sealed class AdMobSymbol() : ScriptingDefineSymbolAuto("ADMOB", namespaces: ["GoogleMobileAds.Api"]);

public sealed class FlurrySymbol() : ScriptingDefineSymbolAuto("FLURRY", ["com.yahoo.flurry"]);

public sealed class FacebookSymbol() : ScriptingDefineSymbolAuto("FACEBOOK", namespaces: ["Facebook"]);

public sealed class PlayfabSymbol() : ScriptingDefineSymbolAuto("PLAYFAB", namespaces: ["PlayFab"]);

public sealed class SignInWithAppleSymbol() : ScriptingDefineSymbolAuto("SIGN_IN_WITH_APPLE", ["engine.signinwithapple"]);

public sealed class Physics2DSymbol() : ScriptingDefineSymbolAuto("PHYSICS_2D", ["engine.physics2d"]);

public sealed class Physics3DSymbol() : ScriptingDefineSymbolAuto("PHYSICS_3D", ["engine.physics3d"]);

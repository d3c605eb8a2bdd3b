namespace Zentro.Advertising;

/// <summary>
/// An advert service whose library isn't part of the build. Its settings are kept, but it is never started and never has an advert.
/// </summary>
public abstract class AbsentAdIntegration : AdIntegration
{
    public override bool HasAllNecessarySDK() => false;

    public override bool IsReady(AdType type) => false;

    public override void Show(AdType type, Action onComplete, Action<Adverts.Callback> callback) { }
}

public sealed class EngineAdsIntegration : AbsentAdIntegration
{
    public override string GetName() => "EngineAds";

    public override string? LogState(AdType type) => null;
}

public sealed class AdMobIntegration : AbsentAdIntegration, IAdIntegrationPreloadable
{
    public static IEnumerable<AdKey> GetTestAdKeys() =>
        from platform in Enum.GetValues<AdPlatform>()
        from type in Enum.GetValues<AdType>()
        select new AdKey { key = $"test-{platform}-{type}", platform = platform, type = type };

    public override string GetName() => "Google AdMob";

    public override void Initialize()
    {
        base.Initialize();
        active &= typeMask == 0;
    }

    public bool IsReadyToPreload(AdType type) => false;

    public bool IsLoading(AdType type) => false;

    public void Preload(AdType type) { }
}

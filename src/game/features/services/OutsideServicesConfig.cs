namespace Vexo.App;

/// <summary>The ids of this app at the outside services.</summary>
public sealed class OutsideServicesConfig : DataAsset
{
    public string AdjustAppToken = "";
    public string PushAppId = "";
    public string RecorderProjectKey = "";
    public int RecorderFrameRate;

    public static OutsideServicesConfig Load() => Resources.Load<OutsideServicesConfig>(nameof(OutsideServicesConfig))!;
}

/*
 * Holds the settings of the outside services. `Load` finds the asset by this class's name, so
 * rename both together.
 */
namespace Vexo.App;

public sealed class OutsideServicesConfig : DataAsset
{
    public string AdjustAppToken = "";
    public string PushAppId = "";
    public string RecorderProjectKey = "";
    public int RecorderFrameRate;

    public static OutsideServicesConfig Load() => Resources.Load<OutsideServicesConfig>(nameof(OutsideServicesConfig))!;
}

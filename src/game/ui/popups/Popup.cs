using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>Describes one popup to <see cref="PopupManager.ShowPopup"/>. Each object is used for only one popup.</summary>
public sealed class Popup
{
    public enum PopupTypeEnum { Default, BoardFeature, GameplayView, VillageView, Prizes, Tutorial, System, Sales }

    public Guid PopupGuid { get; } = Guid.NewGuid();
    public PopupBase? popupBase { get; set; }
    public Action<bool>? DialogResponseBoolean { get; private set; }
    public Action<object?>? DialogResponseObject { get; private set; }

    /// <summary>Runs once when the popup has ended, even if it could never be shown.</summary>
    public VexoOnceEvent DestroyedPopupCallback { get; private set; }
    public VexoOnceEvent CreatedPopupCallback { get; private set; }
    public SceneObject? Prefab { get; private set; }

    /// <summary>The path of a template that ships with the game. If it is set, <see cref="Prefab"/> is ignored.</summary>
    public string? prefabPath { get; private set; }
    public object? PopupData { get; private set; }
    public string PopupName { get; private set; } = "";
    public string? BundleName { get; private set; }
    public PopupTypeEnum PopupType { get; private set; }
    public AssetBundleType AssetBundleType { get; private set; }

    public Popup WithPopupType(PopupTypeEnum type) => this.With(() => PopupType = type);

    public Popup WithPrefabObject(SceneObject? prefab) => this.With(() => Prefab = prefab);

    public Popup WithPrefabResourcePath(string path) => this.With(() => prefabPath = path);

    public Popup WithName(string name) => this.With(() => PopupName = name);

    public Popup WithData(object? data) => this.With(() => PopupData = data);

    public Popup WithAssetBundleType(AssetBundleType type) => this.With(() => AssetBundleType = type);

    public Popup WithBundleName(string? name) => this.With(() => BundleName = name);

    public Popup WithDialogResponseBoolean(Action<bool>? callback) => this.With(() => DialogResponseBoolean = callback);

    public Popup WithDialogResponseObject(Action<object?>? callback) => this.With(() => DialogResponseObject = callback);

    public Popup WithPopupCreatedCallback(Action? callback) => this.With(() => CreatedPopupCallback = callback);

    public Popup WithPopupDestroyedCallback(Action? callback) => this.With(() => DestroyedPopupCallback = callback);

    /// <summary>
    /// Whether the popup's template is in this bundle. The popup names its bundle by <see cref="BundleName"/>, or else by
    /// <see cref="AssetBundleType"/>, whose members have the same names as the bundles.
    /// </summary>
    internal bool Needs(string bundle) =>
        bundle.Equals(BundleName, StringComparison.OrdinalIgnoreCase)
        || bundle.Equals(AssetBundleType.ToString(), StringComparison.OrdinalIgnoreCase);
}

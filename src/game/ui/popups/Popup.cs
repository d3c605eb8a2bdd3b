using Vexo.App;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.UI;

/// <summary>A request to show one popup. It is handed to <see cref="PopupManager.ShowPopup"/> once and never used again.</summary>
public sealed class Popup
{
    public enum PopupTypeEnum { Default, BoardFeature, GameplayView, VillageView, Prizes, Tutorial, System, Sales }

    public Guid PopupGuid { get; } = Guid.NewGuid();
    public PopupBase? popupBase { get; set; }
    public Action<bool>? DialogResponseBoolean { get; private set; }
    public Action<object?>? DialogResponseObject { get; private set; }

    /// <summary>Runs once whichever way the request ends, also where its view could never be made.</summary>
    public VexoOnceEvent DestroyedPopupCallback { get; private set; }
    public VexoOnceEvent CreatedPopupCallback { get; private set; }
    public SceneObject? Prefab { get; private set; }

    /// <summary>A built-in template; it goes before <see cref="Prefab"/>.</summary>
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

    /// <summary>A request may name its bundle either way, and a kind's name is its bundle's name.</summary>
    internal bool Needs(string bundle) =>
        bundle.Equals(BundleName, StringComparison.OrdinalIgnoreCase)
        || bundle.Equals(AssetBundleType.ToString(), StringComparison.OrdinalIgnoreCase);
}

using Vexo.App;

namespace Vexo.UI;

/// <summary>The top bar's way into the menu, which is built at the first click and kept until a relogin.</summary>
public sealed class SettingsButton : Component
{
    const string MenuTemplate = "menu/Menu";

    VexoButton _button = null!;
    VexoSettingsMenu? _vexoSettingsMenu;

    public void OnClick()
    {
        _vexoSettingsMenu ??= Resources.Load<VexoSettingsMenu>(MenuTemplate)!.Instantiate(Referencer.Instance._systemCanvas.Transform);
        _vexoSettingsMenu.ShowMenu();
    }

    protected override void OnCreated()
    {
        _button.AddListener(OnClick, resetButton: true);
        VexoSettingsMenu.OnToggleSettingsMenuEvent += OnSettingsMenuClosedEventHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnAppReloginEventHandler;
    }

    protected override void OnDestroyed()
    {
        VexoSettingsMenu.OnToggleSettingsMenuEvent -= OnSettingsMenuClosedEventHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent -= OnAppReloginEventHandler;
    }

    void OnSettingsMenuClosedEventHandler(bool shown) => _button.Interactable = !shown;

    // Closed first, so that the board and this button hear of it.
    void OnAppReloginEventHandler()
    {
        _vexoSettingsMenu?.CloseMenu();
        _vexoSettingsMenu?.Object.Destroy();
        _vexoSettingsMenu = null;
    }
}

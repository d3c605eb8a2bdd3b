using Vexo.App;

namespace Vexo.UI;

/// <summary>The button in the top bar that opens the menu. The menu is created at the first click and kept until a relogin.</summary>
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

    // CloseMenu raises the event that tells the board and this button that the menu has gone.
    void OnAppReloginEventHandler()
    {
        _vexoSettingsMenu?.CloseMenu();
        _vexoSettingsMenu?.Object.Destroy();
        _vexoSettingsMenu = null;
    }
}

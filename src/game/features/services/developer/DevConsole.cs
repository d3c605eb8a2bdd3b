/*
 * Opens and closes the console and builds its tabs by reflection. The trigger key or a button
 * leads to Toggle, which creates the console from a prefab or hides it; the static _shown holds
 * the open instance and is null while none is open. OnStart then groups the members of DevOptions
 * by category, and Show fills the rows of the chosen tab.
 */
using System.Reflection;
using Vexo.App;
using Category = System.ComponentModel.CategoryAttribute;

namespace Vexo.UI;

/// <summary>
/// The developer console. It has a tab for each category of <see cref="DevOptions"/>, with a row for each option of the category.
/// </summary>
public sealed class DevConsole : Component
{
    const char TriggerKey = '`';

    static DevConsole? _shown;

    VexoButton _closeButton = null!;
    VexoButton _backgroundButton = null!;
    Transform _tabs = null!;
    Transform _rows = null!;
    VexoButton _tabTemplate = null!;
    DevOptionRow _rowTemplate = null!;
    Sprite _tabOn = null!;
    Sprite _tabOff = null!;

    public static void EnableTrigger()
    {
        // Removing the handler first keeps a single subscription however often this is called;
        // with two, one key press would open the console and close it again.
        Input.Typed -= OnTyped;
        Input.Typed += OnTyped;
    }

    public static void Toggle()
    {
        if (_shown is not null)
        {
            Hide();
            return;
        }

        // LoadedAssetBundles is a stored text, so it's renewed before the rows read it.
        DevOptions.Current.RefreshLoadedAssetBundles();
        _shown = Resources.Find<DevConsole>("developer/Console")!.Instantiate(Referencer.Instance._systemCanvas.Transform);
        GameManager.DevConsoleVisibilityChanged(true);
    }

    public static void Hide()
    {
        if (_shown is null)
            return;

        _shown.Object.Destroy();
        _shown = null;
        GameManager.DevConsoleVisibilityChanged(false);
    }

    protected override void OnStart()
    {
        _closeButton.AddListener(Hide);
        _backgroundButton.AddListener(Hide);
        // GetMembers returns public members, so an option must be public. False sorts before true,
        // which puts properties above methods in each tab; the sort is stable and otherwise keeps
        // the order of reflection.
        var pages = typeof(DevOptions).GetMembers()
            .Where(member => member.IsDefined(typeof(Category)))
            .OrderBy(member => member is MethodInfo)
            .GroupBy(member => member.GetCustomAttribute<Category>()!.Category);
        foreach (var page in pages)
        {
            var tab = _tabTemplate.Instantiate(_tabs);
            tab.Object.Name = tab.GetInChildren<Label>()!.Text = page.Key;
            tab.AddListener(() => Show(tab, page));
            // Only the first tab finds the rows empty, so the console opens on it.
            if (!_rows.Children.Any())
                Show(tab, page);
        }
    }

    static void OnTyped(char key)
    {
        if (key == TriggerKey && GameManager.IsDev())
            Toggle();
    }

    void Show(VexoButton chosen, IEnumerable<MemberInfo> options)
    {
        foreach (var tab in _tabs.Children)
            tab.Get<Image>()!.Sprite = tab == chosen.Transform ? _tabOn : _tabOff;
        Utils.DestroyChildren(_rows);
        _rows.Object.Rect.AnchoredPosition = Vector2.Zero;
        foreach (var option in options)
            _rowTemplate.Instantiate(_rows).Show(option);
    }
}

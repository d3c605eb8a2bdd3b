/*
 * Switches between the lists of the friends popup. InitTabContainer initialises all tabs at once,
 * so that hidden lists follow the service's events too, and then opens one. After that,
 * _currentTabOpen decides which tab Current returns.
 */
using Vexo.UI;

namespace Feature.FriendsAndPerk;

public enum TabType { Requests, Perks, Friends }

/// <summary>The tabs of the friends popup. Exactly one of them is open.</summary>
public sealed class TabsContainer : Component
{
    List<TabObject> tabButtons = [];
    TabType _currentTabOpen = TabType.Requests;

    TabObject Current => tabButtons.First(tab => tab.tabType == _currentTabOpen);

    public void InitTabContainer()
    {
        foreach (var tab in tabButtons)
        {
            tab.tabContent.InitTab();
            tab.tabButton.AddListener(() => OnChangeTab(tab.tabType), resetButton: true);
        }

        // Takes the first tab in list order that has news. Without news the last value stays,
        // which is Requests at the start.
        _currentTabOpen = tabButtons.Find(tab => tab.tabContent.HasNews)?.tabType ?? _currentTabOpen;
        Current.tabButton.PlayButtonAnimation("Press");
        Current.tabContent.OpenTab();
    }

    void OnChangeTab(TabType type)
    {
        // Without this, a tap on the open tab would restart its fade.
        if (type == _currentTabOpen)
            return;

        Current.tabButton.PlayButtonAnimation("Unpress");
        Current.tabContent.HideTab();
        // Current refers to the old tab above this assignment and to the new one below it, so the
        // order matters.
        _currentTabOpen = type;
        Current.tabButton.PlayButtonAnimation("Press");
        Current.tabContent.OpenTab();
    }

    public sealed class TabObject
    {
        public TabType tabType;
        public VexoButton tabButton = null!;
        public TabContainerBase tabContent = null!;
    }
}

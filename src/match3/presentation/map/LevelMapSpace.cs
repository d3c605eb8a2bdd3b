using System.Collections;
using ZMatchThree.Core;

namespace ZMatchThree.Seasons;

/// <summary>The space that shows a level map. It continues to exist while one of its levels is played.</summary>
public sealed class LevelMapSpace : Space
{
    public static string? nextLevelMapID;

    public LevelMap? levelMap { get; private set; }

    public override IEnumerator Complete()
    {
        AddItem(new SpaceCamera());
        levelMap = (LevelMap.storage.GetItemByID(nextLevelMapID) ?? LevelMap.storage.GetItem<LevelMap>())?.Clone()
            ?? throw new InvalidDataException("The catalogue has no level map");
        AddItem(levelMap);
        AddItem(new CameraOperator { allowToRotate = false, allowToZoom = false, limiter = new LevelMap.CameraLimiter(levelMap) });
        levelMap.ShowCurrentLevel();
        yield break;
    }

    /// <summary>Scrolls to a level and clicks its button.</summary>
    public void Select(LevelScriptOrdered level) => levelMap?.Show(level)?.OnClick(0);
}

/// <summary>Makes the button on this component's object open a level map.</summary>
public sealed class LevelMapShowButton : BaseBehaviour
{
    public string levelMapID = "";

    public static void Show(string ID) => Opening(ID).Run();

    public void Show() => Show(levelMapID);

    protected override void OnEnabled() => Object.Get<Button>()?.SetAction(Show);

    static IEnumerator Opening(string ID)
    {
        LevelMapSpace.nextLevelMapID = ID;
        yield return Page.Get(LevelPages.Loading)?.ShowAndWait();

        // Closes the map that is still open, because it may not be the one with this ID.
        Space.KillAll<LevelMapSpace>();
        Space.Show<LevelMapSpace>();
        Page.Get(LevelPages.Map)?.Show();
    }
}

/// <summary>Lets the mouse wheel scroll the map.</summary>
public sealed class LevelMapWheel : Component
{
    const float Step = 1.2f;

    protected override void OnUpdate()
    {
        if (Input.Wheel == 0 || Page.GetCurrent()?.ID != LevelPages.Map)
            return;

        var view = Space.all.OfType<LevelMapSpace>().FirstOrDefault()?.context.Get<CameraOperator>();
        view?.position += new Vector2(0, Input.Wheel * Step);
        view?.Crop();
    }
}

/// <summary>An entry in a list of all level maps.</summary>
public sealed class LevelSeasonVirtualizedScrollItem : VirtualizedScrollItem<LevelMap>
{
    public Label? title;
    public Image? preview;

    readonly UIColorScheme scheme = new();

    public override IList<LevelMap> SourceProvider() => LevelMap.storage.items;

    public override void UpdateInfo(LevelMap info)
    {
        title?.Text = info.worldName;
        info.FillColorScheme(scheme);
        Object.Repaint(scheme);
    }
}

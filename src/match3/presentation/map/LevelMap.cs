/*
 * Shows a world's levels as a scrolling path and keeps only the sections in view alive.
 * OnAddToSpace turns the template names into a stack of LocationInfo, and from then on each camera
 * move runs OnMove, which creates or removes sections. Create also makes the section's buttons,
 * then refreshes their locks and the line. A level's index in the world's list ties it to a point,
 * so the order of sections and levels decides which button stands where.
 */
using Zentro.Shapes;
using ZMatchThree.Core;

namespace ZMatchThree.Seasons;

/// <summary>A map with the levels of one world along a path. It is a stack of sections, and only those in view exist as objects.</summary>
public sealed partial class LevelMap : GameEntity, ISerializableID, IUIRefresh
{
    const string AccentKey = "Main.Field";

    public string worldName = "";
    public string? levelButtonName;
    public string? levelLineName;
    public Color fieldColor = Color.White;

    /// <summary>The names of the sections' templates, from the bottom up.</summary>
    public List<string> locations = [];

    /// <summary>
    /// Ordered from the bottom up. Each entry takes its height and first level from the one before
    /// it, so entries can't be reordered or removed alone.
    /// </summary>
    readonly List<LocationInfo> locationInfos = [];
    SpaceCamera? camera;
    CameraOperator? cameraOperator;
    ZLine2D? line;

    public static Storage<LevelMap> storage => field ??= new("LevelMaps", TextCatalog.StreamingAssets, false);

    public string ID { get; set; } = "";

    public bool visible => true;

    public LevelWorld? world => LevelWorld.all.Find(candidate => candidate.name == worldName);

    List<LevelScriptOrdered> Levels => world?.levels ?? [];

    /// <summary>
    /// Levels in sections out of view have no button here.
    /// </summary>
    IEnumerable<LevelButton> Buttons => locationInfos.SelectMany(info => info.location?.buttons ?? []);

    /// <summary>The first level that the player hasn't won yet.</summary>
    public LevelScriptOrdered? GetCurrentLevel() => Levels.Where(level => level.BestScore < 1).MinBy(level => level.order);

    public void ShowCurrentLevel() => Show(GetCurrentLevel() ?? Levels.FirstOrDefault());

    /// <summary>Scrolls to a level and returns its button.</summary>
    public LevelButton? Show(LevelScriptOrdered? level)
    {
        // A null or foreign level gives -1, which no section contains, so the camera keeps its
        // place.
        var index = Levels.IndexOf(level!);
        if (locationInfos.Find(info => index >= info.firstLevel && index < info.firstLevel + info.Points.Length) is { } home)
            cameraOperator?.position = home.PlaceOf(index);
        cameraOperator?.Crop();
        // Creates the sections at the new position at once, because the button searched for below
        // exists only while its section does.
        OnMove(default);
        return Buttons.FirstOrDefault(button => button.level == level);
    }

    /// <summary>
    /// Writes into the scheme it is given, so a list entry can show the map's colour without
    /// changing the current scheme.
    /// </summary>
    public void FillColorScheme(UIColorScheme scheme) => scheme.SetColor(AccentKey, fieldColor);

    public void ApplyAccent()
    {
        FillColorScheme(UIColorScheme.current);
        UIRefresh.Invoke();
    }

    public void Refresh() => OnEnable();

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        if (world is null)
            Log.Error($"The level map \"{ID}\" names the world \"{worldName}\", which has no levels");
        // A name without a template is skipped, and the next section takes over its height and its
        // levels.
        foreach (var name in locations)
        {
            if (AssetManager.GetPrefab<LevelMapLocationBody>(name) is { } prefab)
                locationInfos.Add(new LocationInfo(prefab, locationInfos.LastOrDefault()));
            else
                Log.Error($"The level map \"{ID}\" names the section \"{name}\", which has no template");
        }
        // The number of points is also the index of the first level without one: with 12 points
        // and 15 levels, the level at index 12 is reported.
        if (Levels.ElementAtOrDefault(locationInfos.Sum(info => info.Points.Length)) is { } homeless)
            Log.Error($"The level map \"{ID}\" has no place for \"{homeless.name}\", and needs another section in its \"locations\"");

        line = AssetManager.Create<ZLine2D>(levelLineName);
        line?.Transform.SetParent(space.root, keepWorld: false);
        // LevelMapSpace adds the camera before the map but the operator after it, so a direct
        // lookup here would not find the operator yet.
        context.Catch<SpaceCamera>(caught => { (camera = caught).onMove += OnMove; });
        context.Catch<CameraOperator>(caught => { cameraOperator = caught; });
        App.onScreenResize += OnScreenResize;
        OnMove(default);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        line?.Object.Destroy();
        // App's event is static and would otherwise keep calling, and holding, the removed map.
        App.onScreenResize -= OnScreenResize;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        ShowProgress();
        OnScreenResize();
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("worldName", worldName);
        writer.Write("levelButton", levelButtonName);
        writer.Write("levelLine", levelLineName);
        writer.Write("locations", locations);
        writer.Write("fieldColor", fieldColor);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        worldName = reader.Read<string>("worldName") ?? "";
        reader.Read("levelButton", ref levelButtonName);
        reader.Read("levelLine", ref levelLineName);
        locations = [.. reader.ReadCollection<string>("locations").NotNull()];
        reader.Read("fieldColor", ref fieldColor);
    }

    void OnScreenResize()
    {
        if (!enabled || !cameraOperator)
            return;

        // The order matters: the limiter sets the size of the view, Crop uses that size, and
        // OnMove then checks what is in view.
        cameraOperator.limiter?.SetupCamera(cameraOperator.camera);
        cameraOperator.Crop();
        OnMove(default);
    }

    /// <summary>
    /// Ignores the position and asks the camera itself, so callers can pass default. Without a
    /// camera no section counts as visible. Repeated calls change nothing while the same sections
    /// stay in view.
    /// </summary>
    void OnMove(Vector2 position)
    {
        foreach (var info in locationInfos)
        {
            var isVisible = camera && info.IsVisible(camera);
            if (isVisible && info.location is null)
                Create(info);
            else if (!isVisible && info.location is not null)
                info.Remove();
        }
    }

    void Create(LocationInfo info)
    {
        // Set before the buttons are made, since ShowProgress finds them through info.location.
        var location = info.location = new LevelMapLocation { bodyName = info.prefab.Name, position = info.Origin };
        space.AddItem(location);
        // Zip ends with the shorter list: with 12 levels, a section of 6 points that starts at
        // level 8 gets 4 buttons.
        foreach (var (point, level) in info.Points.Zip(Levels.Skip(info.firstLevel)))
        {
            level.background = new LevelBackground.Info(info.prefab.Name, point.Y);
            var button = new LevelButton(level) { bodyName = levelButtonName ?? "", position = info.Origin + point };
            // The section kills the buttons in this list when it leaves the space.
            location.buttons.Add(button);
            space.AddItem(button);
        }

        ShowProgress();
        BuildLine();
    }

    // The line runs through all levels, not only the visible ones, so that it doesn't end at the last button in view.
    void BuildLine()
    {
        line?.SetPoints(locationInfos.SelectMany(info => info.Points.Select(point => info.Origin + point)).Take(Levels.Count));
        // One tile for every 1.5 thicknesses: a line of length 30 and thickness 0.5 gets 40.
        line?.tileY = line.GetLength() / (1.5f * line.Thickness);
    }

    void ShowProgress()
    {
        // When all levels are won, every order is below this maximum, so no button is locked.
        var current = GetCurrentLevel()?.order ?? int.MaxValue;
        foreach (var button in Buttons)
        {
            if (button.level.order == current)
                button.UnlockCurrent();
            else if (button.level.order > current)
                button.Lock();
            else
                button.UnlockFast();
        }
    }
}

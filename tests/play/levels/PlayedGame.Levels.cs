using Zentro;
using ZMatchThree.Core;
using ZMatchThree.Seasons;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>The field of the running level, or null.</summary>
    public Field? LevelField => Space.all.OfType<PuzzleSpace>().FirstOrDefault()?.context.Get<Field>();

    public bool IsPlayersTurn => LevelField?.gameplay is { IsAtRest: true, IsReadyForMove: true } && !Page.IsAnimating;

    public static PlayedGame StartAsDeveloper(string? home = null)
    {
        Device.IsDebugBuild = true;
        var game = Start(home: home);
        game.UntilBoard();
        return game;
    }

    public static PlayedGame StartInLevel(int number)
    {
        var game = StartAsDeveloper();
        game.OpenLevelMap();
        game.EnterLevel(number);
        return game;
    }

    public static LevelScriptOrdered IsleLevel(int number) => LevelWorld.all[1].GetLevel(number)!;

    /// <summary>Opens the debug panel, shows only this group, and presses the button in the row with this name.</summary>
    public void RunDebugAction(string group, string name)
    {
        if (DebugPanelUI.Instance!.isLocked)
            Tap("DebugPanel/unlock");
        Step(2);
        Tap("hide-all");
        Tap($"groups/{group}");
        Step(2);
        Tap($"{name}/content");
    }

    public void OpenLevelMap()
    {
        RunDebugAction("Levels", "Open Test Levels Map");
        UntilPage("Map");
        Pass(0.3f);
    }

    public void UntilPage(string id, float seconds = 60) =>
        Until(() => Page.GetCurrent()?.ID == id && !Page.IsAnimating, seconds, $"the page \"{id}\" is shown");

    public void TapLevelButton(int number)
    {
        var button = Space.all.OfType<LevelMapSpace>().Single().context.Get<LevelButton>(button => button.level.order == number)!;
        Tap(Camera.Main!.WorldToScreen(button.position.XYZ));
    }

    /// <summary>Starts a level of the open map, without boosters, and taps through its first dialogue.</summary>
    public Field EnterLevel(int number)
    {
        Space.all.OfType<LevelMapSpace>().Single().levelMap!.Show(IsleLevel(number));
        PuzzleSpace.Start(IsleLevel(number));
        Until(() => LevelField is not null && Page.GetCurrent()?.ID is "Field" or "Boosters" && !Page.IsAnimating);
        if (Page.GetCurrent()!.ID == "Boosters")
            Tap("boosters/panel/start");
        UntilTurn();
        return LevelField!;
    }

    /// <summary>Taps through dialogues until the player can move or the level has ended. Returns whether the player can move.</summary>
    public bool UntilTurn()
    {
        Until(
            () =>
            {
                if (Shown("tap-to-continue") is not null)
                    Tap("tap-to-continue");
                return Page.GetCurrent()?.ID is "LevelComplete" or "LevelFailed"
                    || (IsPlayersTurn && !LevelField!.space.context.Contains<Zentro.Dialogues.Dialogue>());
            },
            180,
            "the player's turn or the level's end");
        return Page.GetCurrent()!.ID == "Field";
    }

    /// <summary>Waits until the last gesture has had its effect, and checks how many moves the level has counted.</summary>
    public void UntilMoved(int moves)
    {
        var gameplay = LevelField!.gameplay;
        Pass(0.6f);
        UntilTurn();
        Assert.Equal(moves, gameplay.Turns);
    }

    /// <summary>Returns a set to which the cells of all destroyed contents are added, until chips begin to fall.</summary>
    public HashSet<int2> WatchHits()
    {
        var (events, hit, fallen) = (LevelField!.events, new HashSet<int2>(), false);
        events.onStartTask += task => fallen |= task is GravityTask && hit.Count > 0;
        events.onStartDestroying += (content, _) =>
        {
            if (!fallen)
                hit.UnionWith(content.slotModule.Slots().Select(slot => slot.coordinate));
        };
        return hit;
    }

    public Vector2 PixelOf(Slot slot) => Camera.Main!.WorldToScreen(slot.field.root.ToWorld(slot.position.XYZ));

    public void TapCell(int x, int y) => Tap(PixelOf(LevelField!.slots.all[new int2(x, y)]));

    public void DrawThrough(params IEnumerable<Slot> cells)
    {
        Press(PixelOf(cells.First()));
        foreach (var cell in cells.Skip(1))
            Move(PixelOf(cell));
        Release();
    }

    /// <summary>Makes the plain chips in these cells red, and gives all others colours that don't match their neighbours.</summary>
    public Slot[] LayRed(params (int X, int Y)[] red)
    {
        var field = LevelField!;
        foreach (var slot in field.slots.WithPlainChip())
        {
            var (x, y) = (slot.coordinate.X, slot.coordinate.Y);
            var color = red.Contains((x, y)) ? 2 : new[] { 0, 1, 3 }[(x + y) % 3];
            SlotContent.Repaint(field.gameplay.colorPalette, slot.GetCurrentContent()!, ItemColorInfo.ByID(color));
        }

        return [.. red.Select(cell => field.slots.all[new int2(cell.X, cell.Y)])];
    }
}

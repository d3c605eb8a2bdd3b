/*
 * Offers boosters before play and runs those that the player selects. ShowLevelBoosters clones the
 * stored boosters that the level's set admits, and Choosing shows them until a continue button is
 * pressed. Each selected clone is then added to the space, where OnAddToSpace starts its Logic.
 * BombsBooster waits there for a field with gameplay, borrows it, places its bombs and redeems
 * itself.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A booster that the player chooses before the first move. It acts once, and is then taken from the inventory.</summary>
public abstract class LevelBooster : Booster
{
    const string boosterListID = "LevelBoosterList";
    const string waitButtonID = "LevelBoosterContinue";

    public readonly LocalizedText titleText = new();
    public readonly LocalizedText descriptionText = new();
    public bool selected;

    /// <returns>Null if the level offers no boosters.</returns>
    public static IEnumerator? ShowLevelBoosters(PuzzleSpace space)
    {
        if (Page.Get(LevelPages.Boosters) is not { } page || space.context.Get<LevelBoosterSetBase>() is not { } set)
            return null;

        // Selection and adding to the space act on clones, so the stored items keep their own
        // state. ToList matters: a lazy query would clone again at each enumeration, and the
        // player's selection would be lost with the earlier clones.
        var offered = storage.Items<LevelBooster>().Where(set.Filter).Select(booster => booster.Clone()).ToList();
        return offered.Count > 0 ? Choosing(space, page, offered) : null;
    }

    public abstract IEnumerator Logic();

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        // Logic is started but not awaited, so it must itself wait for whatever it needs from the
        // space.
        Logic().Run(space.coroutine);
    }

    public override void OnClick()
    {
        // A selected booster can be deselected without a check. One that is not selected and can't
        // be redeemed opens the store instead and stays unselected.
        if (selected || CanBeRedeemed())
            selected = !selected;
        else
            ShowInStore().Run();
        UIRefresh.Invoke();
    }

    public override void SetupBody(VirtualizedScrollItemBody body)
    {
        base.SetupBody(body);
        if (body is not BoosterButton button)
            return;

        button.title?.Text = titleText.GetText();
        button.description?.Text = descriptionText.GetText();
        button.selected?.SetActive(selected);
    }

    public override IEnumerable GetLocalizationKeys() => new[] { titleText, descriptionText };

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("titleText", titleText);
        writer.Write("descriptionText", descriptionText);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("titleText", titleText);
        reader.Deserialize("descriptionText", descriptionText);
    }

    static IEnumerator Choosing(PuzzleSpace space, Page page, List<LevelBooster> offered)
    {
        var chosen = false;
        foreach (var list in Behaviour.GetAllByID<VirtualizedScroll>(boosterListID))
            list.SetList(offered);
        // The buttons share one flag, and the loop below polls it. The actions are set before the
        // page is shown, so that an early press counts.
        foreach (var button in Behaviour.GetAllByID<Button>(waitButtonID))
            button.SetAction(() => chosen = true);

        yield return page.ShowAndWait();
        while (!chosen)
            yield return null;
        foreach (var booster in offered.Where(booster => booster.selected))
            space.AddItem(booster);
    }
}

/// <summary>Puts each of its bombs in the place of a random plain chip.</summary>
public sealed class BombsBooster : LevelBooster
{
    const float Pause = 0.2f;

    public readonly ExplosionParameters spawnExplosion = new();
    public List<string> bombIDs = [];

    public override IEnumerator Logic()
    {
        Field? board;
        // The field is looked up again each frame, because the booster may enter the space before
        // the field or its gameplay exists.
        while ((board = context.Get<Field>())?.gameplay is null)
            yield return null;
        yield return board.Borrow(Placing(board));
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("bombs", bombIDs);
        writer.Write("explosion", spawnExplosion);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        bombIDs = [.. reader.ReadCollection<string>("bombs").NotNull()];
        reader.Deserialize("explosion", spawnExplosion);
    }

    IEnumerator Placing(Field board)
    {
        var targets = board.slots.WithPlainChip();
        foreach (var bomb in bombIDs.Select(GetItem<BombChipBase>).NotNull())
        {
            // With no cell left to take, the remaining bombs are dropped.
            if (targets.GrabRandom(random) is not { } slot)
                break;

            bomb.PlaceCopy(slot);
            board.Explode(slot.position, spawnExplosion);
            yield return time.Wait(Pause);
        }

        // This is reached after an early break too, so the booster is spent even if some bombs
        // found no place.
        Redeem();
    }
}

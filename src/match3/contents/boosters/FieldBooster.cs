using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A booster that the player uses during play. It stands in a list beside the board, and only one can be active.</summary>
public abstract class FieldBooster : Booster
{
    [Flags]
    public enum State { Activated = 1, Deactivating = 2, Working = Activated | Deactivating }

    const string boosterListID = "FieldBoosterList";
    const string SelectedClip = "Selected";

    public readonly LocalizedText descriptionText = new();

    State state;
    bool busy;

    public bool IsActivated => state == State.Activated;

    public bool IsWorking => state != 0;

    static IEnumerable<VirtualizedScroll> Lists => Behaviour.GetAllByID<VirtualizedScroll>(boosterListID);

    public static void FillBoosterLists(Field field)
    {
        if (field.fieldContext.Get<FieldBoosterSetBase>() is not { } set)
            return;

        var boosters = storage.Items<FieldBooster>().Where(set.Filter).Select(booster => booster.Clone()).ToList();
        boosters.ForEach(field.AddContent);
        foreach (var list in Lists)
        {
            list.SetList(boosters);
            list.Object.Get<ContentAnimator>()?.Play("Show");
        }

        // Once the level is won, boosters are useless.
        field.events.onLevelComplete += ClearBoosterLists;
    }

    public static void ClearBoosterLists()
    {
        foreach (var list in Lists.Where(list => list.Items.Any()))
            Emptying(list).Run();
    }

    public static void BoosterUI(Action<FieldBoosterUI> action) => Behaviour.GetAll<FieldBoosterUI>().ForEach(action);

    public abstract IEnumerator Logic();

    public abstract IEnumerator Deactivation();

    public override void OnClick()
    {
        if (IsActivated)
            Deactivate();
        else if (CanBeRedeemed())
            Activate();
        else
            ShowInStore().Run();
    }

    public void Activate()
    {
        // While the list of boosters slides away, its buttons can still be pressed, even if the field has already ended.
        if (!busy && IsAlive())
            Activation().Run(field.coroutine);
    }

    public void Deactivate()
    {
        if (IsActivated)
            state |= State.Deactivating;
    }

    public override void OnRemoveFromSpace(Space space)
    {
        if (busy)
            BoosterUI(panel => panel.Setup(null));
        base.OnRemoveFromSpace(space);
    }

    public override void SetupBody(VirtualizedScrollItemBody body)
    {
        base.SetupBody(body);
        var animator = body.GetAllInChildren<ContentAnimator>().Find(candidate => candidate.HasClip(SelectedClip));
        if (!IsActivated)
            animator?.Rewind(SelectedClip);
        else if (animator?.IsPlaying(SelectedClip) == false)
            animator.Play(SelectedClip, WrapMode.Loop);
    }

    public override IEnumerable GetLocalizationKeys() => new[] { descriptionText };

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("descriptionText", descriptionText);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("descriptionText", descriptionText);
    }

    static IEnumerator Emptying(VirtualizedScroll list)
    {
        var old = list.Items.First();
        var animator = list.Object.Get<ContentAnimator>();
        yield return animator?.PlayAndWait("Hide");

        // If the level was restarted meanwhile, the list holds new boosters.
        if (list.Items.FirstOrDefault() != old)
            yield break;

        animator?.RewindEnd("Hide");
        list.SetList<FieldBooster>(null);
    }

    IEnumerator Activation()
    {
        busy = true;
        var others = context.GetAll<FieldBooster>(other => other != this && other.busy).ToList();
        while (others.Exists(other => other.busy))
        {
            // Another booster may itself still be waiting in this loop, where Deactivate has no effect on it. So each frame calls
            // Deactivate again.
            others.ForEach(other => other.Deactivate());
            yield return null;
            others.RemoveAll(other => !other.busy);
        }

        state = State.Activated;
        UIRefresh.Invoke();
        BoosterUI(panel => panel.Setup(this));
        yield return Logic();

        state = State.Deactivating;
        BoosterUI(panel => panel.Setup(null));
        yield return Deactivation();

        state = 0;
        UIRefresh.Invoke();
        yield return Page.WaitAnimation();
        busy = false;
    }
}

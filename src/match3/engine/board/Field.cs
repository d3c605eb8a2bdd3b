using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>The playing field of one level, with its cells, its chips and everything else that is in play.</summary>
public sealed partial class Field : GameEntity, ISelfUpdate, ILiveContextHolder
{
    public readonly LiveContext fieldContext = new("LevelField");
    public readonly LevelEvents events = new();
    public readonly CoroutineCore coroutine = new();
    public readonly Level level;
    public new readonly PuzzleSpace space;
    public readonly Referee referee;
    public SpaceCamera? camera;
    public LevelGameplay gameplay = null!;
    public Slots slots = null!;
    public Transform root = null!;
    public bool complete;
    public SlotLayerBase? interactionLayer;
    public PuzzleSimulation simulation = new GeneralPuzzleSimulation();

    Transform _chipWindow = null!;

    public Field(Level level, PuzzleSpace space, Referee referee)
    {
        this.referee = referee;
        this.level = level;
        this.space = space;
        if (level.randomSeed == 0)
            level.randomSeed = ZRandom.main.Seed();
        random = new ZRandom(level.randomSeed);

        fieldContext.SetArgument(this);
        fieldContext.SetArgument(level);
        fieldContext.SetArgument(space.time);
        fieldContext.SetArgument(space);
        fieldContext.SetArgument<Space>(space);
        fieldContext.SetArgument(events);
    }

    public area Area => level.Area;

    public LiveContext GetContext() => fieldContext;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        root = new SceneObject("Field", space.root).Transform;
        default(FieldTransform).Apply(root);
        _chipWindow = CreateChipWindow();
        space.context.Catch<SpaceCamera>(caught => { camera = caught; });
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        FieldAfterimage.Leave(root, _chipWindow, space.root.Parent, referee.IsNextFieldDue);
        fieldContext.Destroy();
        root.Object.Destroy();
        RectClear();
        coroutine.Clear();
        FieldBooster.ClearBoosterLists();
    }

    // This mask hides chips above the top row, where new chips wait to fall in. On the other three sides it is a cell larger than the
    // board, so that chips may swing out.
    UiRect CreateChipWindow()
    {
        var window = new SceneObject("Chips", root).Add<RectMask>().Rect;
        var size = new Vector2(level.width + 2, level.height + 1) * Slot.Offset;
        window.SizeDelta = size;
        window.Pivot = new Vector2(Slot.Offset) / size;
        window.AnchoredPosition = Vector2.Zero;
        return window;
    }

    public void Start() => gameplay.Start();

    public void UpdateFrame(Updater updater) => coroutine.Update(CoroutineCore.Loop.Update);

    /// <summary>Runs one more frame of the level at once.</summary>
    public void ForceUpdate()
    {
        space.time.Update();
        coroutine.Update(CoroutineCore.Loop.Update);
    }

    /// <summary>
    /// Waits until the board is at rest, and runs <paramref name="work"/> before the player's next move. Stops early if the field is
    /// removed.
    /// </summary>
    public IEnumerator Borrow(IEnumerator work)
    {
        var loan = Lending().Run(coroutine);
        while (!loan.isComplete)
            yield return null;

        IEnumerator Lending()
        {
            using var access = gameplay.NewExternalTask();
            yield return access.WaitAccess();
            yield return work;

            // The work may have moved chips, so the reactions that follow a fall must run too.
            Reactions.Get(this).Fill(Reaction.Type.Gravity);
        }
    }

    public void SetSimulation(PuzzleSimulation simulation)
    {
        this.simulation = simulation;
        foreach (var content in fieldContext.GetAll<IPuzzleSimulationSensitive>())
            content.OnChangeSimulation(simulation);
    }

    public void ToggleRootObject(bool state) => root.Object.SetActive(state);

    public bool IsInteractable(Slot slot) => slot.interactable;

    public void AddContent(LevelContent content)
    {
        if (!fieldContext.Add(content))
            return;

        content.field = this;
        content.space = space;
        content.random = random.NewRandom();
        content.OnChangeSimulation(simulation);
        content.OnAddToSpace(space);
        space.onAddItem?.Invoke(content);

        // Some effects do all their work in OnAddToSpace, and have already killed themselves here.
        if (!content.IsAlive())
            return;

        content.enabled = true;
        content.body?.Transform.SetParent(content is Chip ? _chipWindow : root, keepWorld: false);
        content.ApplyTransform();
    }

    /// <summary>
    /// Keeps a flying chip out of the mask that hides chips above the board, so that no part of the flying chip is cut off.
    /// </summary>
    public void SetFlying(Chip chip, bool isFlying) => chip.body?.Transform.SetParent(isFlying ? root : _chipWindow, keepWorld: false);

    public void RemoveContent(LevelContent content)
    {
        if (content.space != space)
            return;

        // If the content is being killed, Kill has already done this part.
        if (fieldContext.Contains(content))
        {
            content.enabled = false;
            content.OnRemoveFromSpace(space);
            fieldContext.Remove(content);
        }
        content.field = null!;
        content.space = null!;
    }

    /// <summary>Makes the chips around a point wobble away from it.</summary>
    public void Explode(Vector2 center, ExplosionParameters? parameters)
    {
        if (parameters is not { radius: > 0 } || !simulation.AllowEffects())
            return;

        var reach = parameters.radius * Slot.Offset;
        foreach (var slot in slots.all.Values)
        {
            if (slot.GetCurrentContent() is not Chip chip)
                continue;

            var away = chip.position - center;
            var closeness = 1 - away.Length() / reach;
            if (closeness >= 0)
                chip.AddImpuls(away * (parameters.force * closeness * closeness));
        }
    }

    public void Highlight(IEnumerable<Slot> slots, Slot center) => Highlight(slots, center, ItemColorInfo.None);

    public void Highlight(IEnumerable<Slot> slots, Slot center, ItemColorInfo colorInfo)
    {
        if (!simulation.AllowEffects() || string.IsNullOrEmpty(gameplay.slotHighlighter))
            return;

        var callback = new SlotHighlighterLogicProvider.Callback([.. slots], center, colorInfo);
        Effect.Emit(this, gameplay.slotHighlighter, center.position, callback);
    }

    public IEnumerator Feedback(LocalizedText text)
    {
        if (ObjectTag.Get<Label>("Feedback") is not { } label)
            yield break;

        label.Text = text.GetText();
        yield return label.Get<ContentAnimator>()?.PlayAndWait("Show") ?? space.time.Wait(1);
    }
}

/*
 * Adds to a level object what it needs to lie in cells: colour, layers, selection, saved settings
 * and removal. OnAddToSpace creates the slotModule, which records the cells that hold the content,
 * then paints it and subscribes it to hits nearby; OnRemoveFromSpace undoes this. Hit either takes
 * one layer off or runs DestroyingBase, which calls the virtual hooks below in turn and ends in
 * Kill. HideAndKill and UseUp remove a content without that sequence. The destroyed flag, shared
 * by these paths, stops a second hit.
 */
using Vexo.Play;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>Base of everything that lies in a cell.</summary>
public abstract partial class SlotContent : LevelContent
{
    public EmitType emitType;
    /// <summary>
    /// Hit spares a content whose date isn't below gameplay.matchDate, unless the player hits it:
    /// with a matchDate of 7, a date of 7 is spared and 6 is not. The default of -1 isn't spared
    /// while matchDate is 0 or more.
    /// </summary>
    public int birthDate = -1;
    public object? contentData;
    public string? miniIcon;
    public SymbolsType symbolType = SymbolsType.NONE;
    public string? shortName;
    public SlotModule slotModule = null!;
    public Color color = Color.White;
    public bool breakLines;
    public float destroyingDelay = 0.2f;
    public string struckClip = "Struck";
    public HitContext? hitContext;
    public bool destroyed;

    LevelContentAnimator.IAnimationLayer? flashingAnimationLayer;
    LevelContentAnimator.IAnimationLayer? selectionAnimationLayer;

    public virtual string? destroyingEffect { get; set; }

    /// <summary>
    /// Set by DestroyingBase alone and never cleared, so it tells destruction by that sequence from
    /// removals that set just the destroyed flag.
    /// </summary>
    public bool destroying { get; private set; }

    public virtual ItemColorInfo colorInfo { get; set; } = ItemColorInfo.Unknown;

    public SymbolsType SymbolType => symbolType;

    public override Type BodyType => typeof(SlotContentBody);

    /// <summary>True for a content that can't be hit by blasts or dragged by the player.</summary>
    public virtual bool IsIndestructible => false;

    /// <summary>Whether a content that was hit may vanish now. While this is false, it stays on the board.</summary>
    protected virtual bool IsReadyToGo => true;

    public Vector2 localPosition
    {
        get => position - slotModule.Position;
        set => position = slotModule.Position + value;
    }

    public static void Repaint(ItemColorPalette palette, SlotContent coloredObject, ItemColorInfo colorInfo)
    {
        if (coloredObject is not IColored)
            return;

        // The colour is stored even without a body, so code that reads colorInfo works in a
        // simulation that shows nothing.
        coloredObject.colorInfo = colorInfo;
        if (!coloredObject.body)
            return;

        ItemColorPaletteExtensions.Repaint(coloredObject.body.Object, palette, colorInfo);
        coloredObject.OnRepaint(palette);
        SetSpriteRepaint.Repaint(coloredObject.body.Object, colorInfo.ID);
    }

    /// <summary>Whether a cell can hold only one content of this kind. For example, no cell holds two chips.</summary>
    public abstract bool IsUniqueContent();

    /// <summary>
    /// A simulation can do without bodies, which is why other methods test body before they use it.
    /// </summary>
    public override SpaceObject? EmitBody() => simulation.AllowBodies() ? base.EmitBody() : null;

    public override void OnAddToSpace(Space space)
    {
        // The base call comes first because it sets the events and gameplay that the subscription
        // and Paint use.
        base.OnAddToSpace(space);
        if (this is ILayered layered && body)
            LayerTrigger.Trigger(body.Object, layered.layer);

        slotModule = this is IBigSlotContent ? AddModule<MultipleSlotModule>() : AddModule<SingleSlotModule>();
        Paint();
        if (this is INearHitDestroyable)
            events.onHit += OnNearHit;
    }

    public override void OnRemoveFromSpace(Space space)
    {
        // The cells are left while the module and events are still in place. Without
        // unsubscribing, the event would go on calling a removed content.
        BreakParent();
        if (this is INearHitDestroyable)
            events.onHit -= OnNearHit;
        base.OnRemoveFromSpace(space);
    }

    void Paint()
    {
        if (this is not IColored || !colorInfo.IsKnown())
        {
            if (body)
                body.Object.Repaint(color);
            return;
        }

        // A random colour is drawn here and stored as a definite one, so later readers of
        // colorInfo get the colour that was painted.
        if (colorInfo.type == ItemColor.KnownRandom)
            colorInfo = ItemColorInfo.ByID(context.GetArgument<LevelColorSettings>()!.GetRandomColorID(random));
        Repaint(gameplay.colorPalette, this, colorInfo);
    }

    public void SetSymbolType(SymbolsType symbolType) => this.symbolType = symbolType;

    public Slot? GetParent() => slotModule.Slot();

    public void BreakParent()
    {
        // A big content can lie in several cells. Each RemoveContent makes the module forget one,
        // which ends the loop.
        while (slotModule?.Slot() is { } slot)
            slot.RemoveContent(this);
    }

    public override void HideAndKill()
    {
        // The flag makes later hits return 0, and the cell is freed before the hide clip starts,
        // so it can be refilled meanwhile.
        destroyed = true;
        BreakParent();
        base.HideAndKill();
    }

    /// <summary>Removes the content without a hit. Level goals still count it like one that was hit.</summary>
    public void UseUp()
    {
        // A listener that throws must not keep the content on the board. The null says that there
        // was no hit.
        Guarded.Each(() => events.onStartDestroying(this, null));
        HideAndKill();
    }

    /// <summary>
    /// Sets only the flag. Hit and DestroyingBase then do nothing, so the caller has to see to the
    /// removal.
    /// </summary>
    public virtual void MarkAsDestroyed() => destroyed = true;

    public virtual void SetContentData(object? data) => contentData = data;

    public virtual bool BreakTheLine() => breakLines;

    /// <summary>
    /// Asked before the hit is stored or a layer is lost; false leaves the content unchanged and
    /// earns 0.
    /// </summary>
    public virtual bool CanBeHit(HitContext? hitContext) => true;

    public virtual void OnChangeSlot() { }

    /// <summary>
    /// Runs after destroyingDelay and once IsReadyToGo is true, a frame before
    /// events.onStartDestroying.
    /// </summary>
    public virtual void OnStartDestroying() { }

    /// <summary>
    /// Runs while the content is still in its cell; BreakParent and the closing events follow.
    /// </summary>
    public virtual void OnEndDestroying() { }

    public virtual void OnCreateDestroyingEffect(Effect effect) { }

    public virtual void OnRepaint(ItemColorPalette palette) { }

    public virtual IEnumerable<IEffectCallback> GetDestroyingEffectCallbacks() => [new RepaintEffectLogicProvider.Callback(colorInfo)];

    public bool IsFlashing => flashingAnimationLayer is not null;

    public void Flashing() => flashingAnimationLayer ??= lcAnimator.PlayOpenLoopClose(null, "Flashing", null, 2);

    public void StopFlashing() => StopLayer(ref flashingAnimationLayer);

    public virtual void OnSelect() => selectionAnimationLayer ??= lcAnimator.PlayOpenLoopClose("OnSelect", "Selected", "OnUnselect", 1);

    public virtual void OnUnselect() => StopLayer(ref selectionAnimationLayer);

    void StopLayer(ref LevelContentAnimator.IAnimationLayer? layer)
    {
        lcAnimator.Stop(layer);
        // The field itself is cleared through the ref, since a layer left in it would make ??=
        // skip the next start.
        layer = null;
    }

    /// <summary>
    /// Each class named here needs a branch in SetupVariable, where other kinds are ignored.
    /// </summary>
    public override IEnumerable<Type> GetVariblesTypes()
    {
        if (this is IColored)
            yield return typeof(ColoredVariable);
        if (this is ILayered)
            yield return typeof(LayeredVariable);
    }

    /// <summary>
    /// Values are only stored. OnAddToSpace applies them to the body, so they have to be set before
    /// it.
    /// </summary>
    public override void SetupVariable(ContentInfoVariable variable)
    {
        if (variable is ColoredVariable colored)
            colorInfo = colored.info;
        else if (variable is LayeredVariable layers && this is ILayered layered)
            layered.layer = layers.count;
    }

    /// <summary>
    /// Keys and conditions must match those in Deserialize. Layers are saved only for a destroyable
    /// content, and a coloured one writes no colour, which ColoredVariable can supply.
    /// </summary>
    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("shortName", shortName);
        writer.Write("miniIcon", miniIcon);
        if (this is IDestroyable destroyable)
        {
            writer.Write("destroyingEffect", destroyingEffect);
            writer.Write("scoreReward", destroyable.scoreReward);
            writer.Write("destroyingDelay", destroyingDelay);
            if (this is ILayered layered)
            {
                writer.Write("layer", layered.layer);
                writer.Write("layersCount", layered.layersCount);
                writer.Write("layerScoreReward", layered.layerScoreReward);
                writer.Write("layerDownEffect", layered.layerDownEffect);
            }
        }
        if (this is not IColored)
            writer.Write("color", color);
        if (this is ILineBreaker)
            writer.Write("breakLines", breakLines);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("shortName", ref shortName);
        reader.Read("miniIcon", ref miniIcon);
        if (this is IDestroyable destroyable)
        {
            // Properties can't be passed by ref as the fields are, so they are assigned from the
            // returned value.
            destroyingEffect = reader.Read<string>("destroyingEffect");
            destroyable.scoreReward = reader.Read<int>("scoreReward");
            reader.Read("destroyingDelay", ref destroyingDelay);
            if (this is ILayered layered)
            {
                layered.layer = reader.Read<int>("layer");
                layered.layersCount = reader.Read<int>("layersCount");
                layered.layerScoreReward = reader.Read<int>("layerScoreReward");
                layered.layerDownEffect = reader.Read<string>("layerDownEffect");
            }
        }
        if (this is not IColored)
            reader.Read("color", ref color);
        if (this is ILineBreaker)
            reader.Read("breakLines", ref breakLines);
    }
}

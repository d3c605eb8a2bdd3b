/*
 * Gives everything on a board one life cycle. OnAddToSpace fetches the level's events and gameplay
 * and builds the animator, so it has to run before the methods that show, hide or reward. Enabling
 * plays the awake clip and starts the blinking loop; hiding plays a clip, then disables, and may
 * end in Kill. These waits run as coroutines on the field. The simulation object is asked before
 * timed animations, effects and sounds, and OnChangeSimulation swaps it here and in the animator
 * together.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>Base of everything that a level contains. Most objects in play are copies of the prototypes in <see cref="storage"/>.</summary>
public abstract class LevelContent : SpacePhysicalItem, ISerializableID, IPuzzleSimulationSensitive
{
    const string awakeClip = "Awake";
    const string hideClip = "Hide";
    const string blinkClip = "Blink";

    static Storage<LevelContent>? _catalogue;

    public LevelContentAnimator lcAnimator = null!;
    public Field field = null!;
    public LevelEvents events = null!;
    public LevelScriptEvents scriptEvents = null!;
    public LevelGameplay gameplay = null!;
    public PuzzleSimulation simulation = new GeneralPuzzleSimulation();

    /// <summary>
    /// True while a Blinking loop runs. A content that is disabled and enabled again within one
    /// frame still has its old loop, and this keeps OnEnable from starting a second.
    /// </summary>
    bool _blinking;

    public static Storage<LevelContent> storage => _catalogue ??= new("LevelContent", TextCatalog.StreamingAssets, false);

    public string ID { get; set; } = null!;

    public virtual bool visible => enabled;

    public static C? GetItem<C>() where C : LevelContent => storage.GetItem<C>();

    public static C? GetItem<C>(string? ID) where C : LevelContent => storage.GetItem<C>(item => item.ID == ID);

    public static IEnumerable<ILocalized> GetKeys() => storage.items.OfType<ILocalized>();

    public static void VibrateWithPower(float power)
    {
        // The Android pulse ignores the power. On iOS 0.7 gives Peek and 0.69 gives Pop.
        Vibrator.AndroidVibrate(0.02f);
        Vibrator.iOSVibrate(power >= 0.7f ? Vibrator.iOSVibrateType.Peek : Vibrator.iOSVibrateType.Pop);
    }

    /// <summary>
    /// The family of this content: the base class, such as Chip or Block, by which cells and level files group their contents.
    /// </summary>
    public abstract Type GetContentBaseType();

    public override void OnAddToSpace(Space space)
    {
        events = context.GetArgument<LevelEvents>()!;
        scriptEvents = space.context.GetArgument<LevelScriptEvents>()!;
        gameplay = context.Get<LevelGameplay>()!;
        base.OnAddToSpace(space);
        // Built after the base call, so on a first entry the code that this call triggers finds
        // events and gameplay set, but no animator yet.
        lcAnimator = new LevelContentAnimator(this) { simulation = simulation };
    }

    public override void OnRemoveFromSpace(Space space)
    {
        lcAnimator?.Release();
        base.OnRemoveFromSpace(space);
    }

    public override void OnKill()
    {
        field?.RemoveContent(this);
        base.OnKill();
    }

    public override void OnEnable()
    {
        base.OnEnable();
        if (!body || !field)
            return;

        // Outside play the clip is put at its end, so the content has its final pose without a
        // visible run.
        if (gameplay && gameplay.IsPlaying())
            lcAnimator.PlayClip(awakeClip);
        else
            lcAnimator.RewindEnd(awakeClip);

        if (!_blinking && lcAnimator.HasClip(blinkClip))
            Blinking().Run(field.coroutine);
    }

    public virtual void OnChangeSimulation(PuzzleSimulation simulation)
    {
        this.simulation = simulation;
        lcAnimator?.simulation = simulation;
    }

    public virtual void Show()
    {
        enabled = true;
        lcAnimator.PlayClip(awakeClip);
    }

    public void Hide()
    {
        if (enabled)
            Hiding().Run(field?.coroutine);
    }

    public virtual void HideAndKill() => HidingAndKill().Run(field?.coroutine);

    public virtual IEnumerator Hiding()
    {
        if (!IsAlive())
            yield break;

        // The content stays enabled, and so visible by default, until the clip is over.
        yield return lcAnimator.PlayClipAndWait(hideClip);
        enabled = false;
    }

    public virtual IEnumerator HidingAndKill()
    {
        yield return Hiding();
        Kill();
    }

    // Counts the time itself, so that no wait object is created for each pause.
    IEnumerator Blinking()
    {
        _blinking = true;
        var rest = 0f;
        while (IsAlive() && enabled && time is { } clock)
        {
            // The clip is tested first, so the pause is counted down only while no blink shows. It
            // starts at 0, which makes the first blink immediate. A pause of 2.5 with frames of
            // 0.5 ends on the fifth frame.
            if (!lcAnimator.IsShowing(blinkClip) && (rest -= clock.Delta) <= 0)
            {
                lcAnimator.PlayIfIdle(blinkClip);
                rest = ZRandom.main.Range(2f, 6f);
            }
            yield return null;
        }
        _blinking = false;
    }

    /// <summary>Calls <paramref name="show"/> once a frame with the share of the time that has passed, and at the end with 1.</summary>
    protected IEnumerator Animate(float seconds, Action<float> show)
    {
        // With 0.5 seconds and frames of 0.125, show gets 0, 0.25, 0.5 and 0.75, then 1 from the
        // last line. If animations aren't allowed, it gets just 1, without waiting a frame. A
        // content that dies on the way gets no final call.
        for (var t = 0f; t < 1 && simulation.AllowAnimations(); t += time.Delta / seconds)
        {
            show(t);
            yield return null;
            if (!IsAlive())
                yield break;
        }

        show(1);
    }

    /// <summary>The classes of the settings that a level file may give to this content.</summary>
    public virtual IEnumerable<Type> GetVariblesTypes() => [];

    public IEnumerable<Type> GetVariables() => GetVariblesTypes();

    /// <summary>
    /// Each class that GetVariblesTypes names needs a public constructor without parameters, or
    /// CreateInstance throws.
    /// </summary>
    public IEnumerable<ContentInfoVariable> EmitVariables() =>
        GetVariables().Select(type => (ContentInfoVariable)Activator.CreateInstance(type)!);

    public virtual void SetupVariable(ContentInfoVariable variable) { }

    public void ApplyDesign(ContentInfo design)
    {
        foreach (var variable in design.Variables())
            SetupVariable(variable);
    }

    public void ShowScoreEffect(int points, ItemColorInfo colorInfo)
    {
        if (string.IsNullOrEmpty(gameplay.scoreEffect) || !simulation.AllowEffects())
            return;

        var effect = Effect.Emit(field, gameplay.scoreEffect, position, new RepaintEffectLogicProvider.Callback(colorInfo));
        SetText(effect, points.ToString());
    }

    public void ShowCoinsEffect(long amount)
    {
        if (amount <= 0)
            return;

        // Without effects onCoinsShown isn't raised either, but the sound is still requested and
        // has its own check.
        if (simulation.AllowEffects())
        {
            var (effect, text) = field.referee.Present(amount);
            SetText(Effect.Emit(field, effect, position), text);
            events.onCoinsShown(field.root.ToWorld(position.XYZ), amount);
        }

        PlaySound("CoinsEffect");
    }

    protected void PlaySound(string id)
    {
        if (simulation.AllowSounds())
            Referee.PlaySound(id);
    }

    static void SetText(Effect? effect, string text) => effect?.body.GetInChildren<Label>()?.Text = text;
}

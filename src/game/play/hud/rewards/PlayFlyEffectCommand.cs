/*
 * Builds one flying effect from the settings given by the With methods, then plays it on Execute.
 * InternalExecute chooses by item type between a particle group, pulled by a magnet, and a single
 * animated object, moved by a tween. Both ways schedule their own cleanup and return the effect's
 * duration, from which the time of the callback is worked out. The settings must be complete
 * before Execute, since they are read there.
 */
using Vexo.App;
using Vexo.UI;

namespace Vexo.Play;

/// <summary>Lets collected items fly to their counter, and calls back when they have arrived.</summary>
public sealed class PlayFlyEffectCommand : BasicCommand
{
    const string _className = nameof(PlayFlyEffectCommand);
    const string PATH = "CollectEffectsPrefabs/";
    const string COINS_COLLECT_ITEM_PREFAB_NAME = "CoinsCollectionEffect";
    const string MOVES_COLLECT_ITEM_PREFAB_NAME = "MovesCollectionEffect";
    const string SHIELDS_COLLECT_ITEM_PREFAB_NAME = "ShieldsCollectionEffect";
    const string STARS_COLLECT_ITEM_PREFAB_NAME = "StarsCollectionEffect";
    const string CHASE_TOURNAMENT_COLLECT_ITEM_PREFAB_NAME = "ChaseTournamentCollectionEffect";
    const string GENERIC_AVAILABLE_PRIZE_ITEM_PREFAB_NAME = "GenericAvailablePrizeCollectionEffect";
    const string GAMEPLAY_MISSIONS_BAR_COLLECT_ITEM_PREFAB_NAME = "GameplayMissionsBarCollection";
    const float MovesSoundDelay = 0.5f;

    Transform? _targetTransform;
    float _moveDuration = 1;
    float _magnetActivationDelay = 1;
    int _emissionAmount;
    float _reduceInvokeTime;
    Sprite? _icon;
    bool _isAbovePopups;
    Vector3 _sourcePosition;
    Action? _reachedTargetCallback;
    GenericItemType _genericItemType;

    public enum GenericItemType
    {
        NONE, Coins, Moves, Shields, Stars, Green, Blue, Red, Yellow, Purple, DiscoBall, Bomb, LineVertical, LineHorizontal,
        AvailablePrize, ChaseTournament,
    }

    /// <summary>If true, the commands that update a counter don't change this effect's settings.</summary>
    public bool IsDebug { get; private set; }

    public PlayFlyEffectCommand WithGenericItemType(GenericItemType type) => this.With(() => _genericItemType = type);

    /// <summary>
    /// Matches by name through TypeOf. A symbol without a namesake is logged and leaves the earlier
    /// type in place, so a command that had none still throws on Execute.
    /// </summary>
    public PlayFlyEffectCommand WithGenericItemType(SymbolsType symbol)
    {
        if (TypeOf(symbol) is var type and not GenericItemType.NONE)
            return WithGenericItemType(type);

        VexoLog.LogError($"{_className}: Could not parse enum of type SymbolsType -> '{symbol}' to be of enum type GenericItemType!");
        return this;
    }

    /// <summary>
    /// A null source keeps the position set before.
    /// </summary>
    public PlayFlyEffectCommand WithSourceTransform(Transform? source) => source == null ? this : WithSourcePosition(source.Position);

    public PlayFlyEffectCommand WithSourcePosition(Vector3 position) => this.With(() => _sourcePosition = position);

    public PlayFlyEffectCommand WithTargetTransform(Transform? target) => this.With(() => _targetTransform = target);

    public PlayFlyEffectCommand WithMoveDuration(float seconds) => this.With(() => _moveDuration = seconds);

    public PlayFlyEffectCommand WithMagnetActivationDelay(float seconds) => this.With(() => _magnetActivationDelay = seconds);

    public PlayFlyEffectCommand WithEmissionAmount(int amount) => this.With(() => _emissionAmount = amount);

    /// <summary>How many seconds before the effect's end the callback runs.</summary>
    public PlayFlyEffectCommand WithReduceInvokeTime(float seconds) => this.With(() => _reduceInvokeTime = seconds);

    /// <summary>
    /// Replaces the earlier callback instead of adding to it. UpdateCounterCommand puts its own
    /// Land here, so callers of such a command must register their callback on that command.
    /// </summary>
    public PlayFlyEffectCommand WithReachedTargetCallback(Action? callback) => this.With(() => _reachedTargetCallback = callback);

    public PlayFlyEffectCommand WithIcon(Sprite? icon) => this.With(() => _icon = icon);

    /// <summary>
    /// Draws the items above popups. Needed for a star or a symbol that starts on a popup; prizes are drawn above popups anyway.
    /// </summary>
    public PlayFlyEffectCommand AbovePopups() => this.With(() => _isAbovePopups = true);

    public PlayFlyEffectCommand IsDebugCommand(bool isDebug) => this.With(() => IsDebug = isDebug);

    public static GenericItemType TypeOf(SymbolsType symbol) =>
        Enum.TryParse<GenericItemType>($"{symbol}", out var type) ? type : GenericItemType.NONE;

    protected override void InternalExecute()
    {
        const string missions = GAMEPLAY_MISSIONS_BAR_COLLECT_ITEM_PREFAB_NAME;
        // The last arm serves the colours and boosters, whose prefab name ends in the type: Red
        // loads GameplayMissionsBarCollection/GameplayMissionsBarCollection_Red below PATH. NONE
        // throws, so a type has to be set first.
        var duration = _genericItemType switch
        {
            GenericItemType.Coins => PlayParticles(COINS_COLLECT_ITEM_PREFAB_NAME),
            GenericItemType.Moves => PlayParticles(MOVES_COLLECT_ITEM_PREFAB_NAME),
            GenericItemType.Shields => PlayParticles(SHIELDS_COLLECT_ITEM_PREFAB_NAME),
            GenericItemType.AvailablePrize => PlayParticles(GENERIC_AVAILABLE_PRIZE_ITEM_PREFAB_NAME),
            GenericItemType.ChaseTournament => PlayParticles(CHASE_TOURNAMENT_COLLECT_ITEM_PREFAB_NAME),
            GenericItemType.Stars => PlayAnimated(STARS_COLLECT_ITEM_PREFAB_NAME, "GoldStarCollect_In"),
            GenericItemType.NONE => throw new ArgumentOutOfRangeException(
                nameof(_genericItemType), $"{_className}: item of type '{_genericItemType}' is not supported!"),
            _ => PlayAnimated($"{missions}/{missions}_{_genericItemType}", "GameplayMissionsBarCollect_In"),
        };
        // A duration of 3 seconds with a reduction of 1.5 calls back after 1.5 seconds; a
        // reduction of 4 is clamped to no delay instead of a negative one.
        if (_reachedTargetCallback is { } callback)
            Utils.GetMethodWithDelay(Math.Max(0, duration - _reduceInvokeTime), null, callback);
    }

    float PlayParticles(string template)
    {
        // A missing prefab gives duration 0 instead of an exception, so the callback still runs
        // and a waiting counter still gets its total.
        if (Resources.Find<GenericCollectItem>(PATH + template) is not { } prefab)
        {
            VexoLog.LogError($"{_className}: Couldn't load GenericCollectItem from path -> {PATH}{template}!");
            VexoLog.LogError($"{_className}: GenericCollectItem is NULL!");
            return 0;
        }

        var item = prefab.Instantiate(Referencer.Instance._systemCanvas.Transform);
        if (_icon != null)
            item.SetPrizeIcon(_icon);
        // Zero counts as "not set" and keeps the prefab's own position.
        if (_sourcePosition != Vector3.Zero)
            item.SetParticlesPosition(_sourcePosition);
        if (_targetTransform != null)
            item.SetParticlesMagnetPosition(_targetTransform);
        // Zero or less keeps the particle count of the prefab.
        if (_emissionAmount > 0)
            item.SetEmissionAmount(_emissionAmount);

        Jobs.After(_magnetActivationDelay, item.StartParticlesMagnet, item.Object);
        // The lifetime runs from now, not from the magnet's start, so the magnet delay must leave
        // enough of it for the flight.
        Jobs.After(item.GetParticleLifeTime(), item.Object.Destroy, item.Object);
        // Plays once for each coin that lands, not once for the group.
        if (_genericItemType == GenericItemType.Coins)
            item.Landed.Add(() => SoundManager.PlaySound("CoinsLandEffect"));
        if (_genericItemType == GenericItemType.Moves)
            Jobs.After(MovesSoundDelay, () => SoundManager.PlaySound("ExtraMovesFlyEffect"), item.Object);
        return item.GetParticleLifeTime();
    }

    /// <summary>
    /// Needs a target, unlike PlayParticles, because the tween has to know its end point. The
    /// clip's length decides both when the item is destroyed and what duration is returned.
    /// </summary>
    float PlayAnimated(string template, string clip)
    {
        if (_targetTransform == null)
            throw new InvalidOperationException($"{_className}: item of type '{_genericItemType}' has no target!");

        var canvas = _isAbovePopups ? Referencer.Instance._systemCanvas : Referencer.Instance._uiCanvas;
        var item = Resources.Load<SceneObject>(PATH + template)!.Instantiate(canvas.Transform);
        var duration = item.Get<Animator>().GetAnimationDuration(clip);
        item.Transform.Position = _sourcePosition.XY.XYZ;
        // By default the item waits 1 second and moves for 1 second, so it arrives after 2. A
        // shorter clip would destroy it on the way. The end point is read now and does not follow
        // the target.
        item.Transform.TweenPosition(_targetTransform.Position, _moveDuration).WithDelay(_magnetActivationDelay);
        if (_genericItemType == GenericItemType.Stars)
            Jobs.After(_magnetActivationDelay, () => SoundManager.PlaySound("StarFlyEffect"), item);
        Jobs.After(duration, item.Destroy, item);
        // Watches only a target that is visible at the start; with a hidden one, the first check
        // would destroy the item at once.
        if (_targetTransform.Object.ActiveInHierarchy)
            Jobs.Repeat(0, 0, Jobs.Endless, LeaveWithTarget, item);
        return duration;

        // Without this, a star would go on flying over the board after the player has left the village.
        void LeaveWithTarget()
        {
            // The first test catches a target that no longer exists, before its Object is read.
            if (!_targetTransform || !_targetTransform.Object.ActiveInHierarchy)
                item.Destroy();
        }
    }
}

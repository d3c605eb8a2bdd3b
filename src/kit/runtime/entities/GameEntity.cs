/*
 * Carries a game object through its life: it is registered in a space, switched on and off, and
 * finally killed. OnAddToSpace registers the entity for the services whose interfaces its class
 * implements, and OnRemoveFromSpace takes those registrations back. Kill runs that removal, leaves
 * the context and then notifies listeners, and only at the end does the entity count as dead.
 * Modules add data or behaviour to an entity, and Serialize and Deserialize must agree on the keys
 * they use.
 */
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

/// <summary>
/// An object of the game logic in a game world (<see cref="Space"/>). Used as a condition, it is false once it has been killed.
/// </summary>
public class GameEntity : ILiveContexted, ISerializable, IStorageElementExtraData
{
    public string name = "";
    public Action<GameEntity>? onAddChild;
    public Action<GameEntity>? onRemoveChild;
    public Action? onKill;
    public Action? onRemoveFromSpace;

    protected readonly List<Module> modules = [];

    ZRandom? _random;
    bool _enabled;

    // These three are null until the entity is added to a space. They aren't marked nullable, because nearly all code runs after that.
    public Space space { get; set; } = null!;
    public virtual LiveContext context { get; set; } = null!;
    public SpaceTime time => space?.time!;

    public virtual StorageElementFlags storageElementFlags { get; set; }
    public bool IsDefault => (storageElementFlags & StorageElementFlags.DefaultElement) != 0;

    /// <summary>The prototype that this entity was copied from.</summary>
    public GameEntity? original { get; set; }

    public bool isKilled { get; private set; }
    protected bool beingKilled { get; private set; }
    public int updateID { get; set; }

    public ZRandom random
    {
        // The first read creates a generator from ZRandom.main and keeps it. Serialize therefore
        // tests the field, because reading the property there would create one just to save it.
        get => _random ??= ZRandom.main.NewRandom();
        set => _random = value;
    }

    public bool enabled
    {
        get => _enabled;
        set
        {
            // OnEnable and OnDisable run only on a real change. An entity starts disabled, so
            // setting false first calls nothing. The field is updated before the callback, which
            // therefore sees the new state.
            if (_enabled == value)
                return;
            _enabled = value;
            if (value)
                OnEnable();
            else
                OnDisable();
        }
    }

    public virtual bool readyForUpdate
    {
        get => enabled;
        set => enabled = value;
    }

    /// <summary>
    /// Null is false too. An entity that is being killed is still true in the callbacks of Kill,
    /// since isKilled is set last.
    /// </summary>
    public static implicit operator bool([NotNullWhen(true)] GameEntity? entity) => entity is { isKilled: false };

    // Without these operators, == could convert entities of two different classes to bool and compare the results.
    public static bool operator ==(GameEntity? a, GameEntity? b) => a?.Equals(b) ?? b is null;

    public static bool operator !=(GameEntity? a, GameEntity? b) => !(a == b);

    public static GE New<GE>() where GE : GameEntity, new() => new();

    public virtual void Create() => Complete();

    public virtual void Complete()
    {
    }

    public virtual void Initialize()
    {
    }

    public virtual void OnEnable()
    {
    }

    public virtual void OnDisable()
    {
    }

    public virtual void OnKill()
    {
    }

    /// <summary>
    /// An override should call this base method, or the entity misses the registrations for its
    /// interfaces. Whatever is added here needs its counterpart in OnRemoveFromSpace.
    /// </summary>
    public virtual void OnAddToSpace(Space space)
    {
        if (this is ISelfUpdate)
            space.Subscribe(this);
        if (this is ICastable castable)
            space.clickables.Set(castable);
        if (this is IUIRefresh view)
            UIRefresh.Add(view);
    }

    public virtual void OnRemoveFromSpace(Space space)
    {
        // Comes first, so that OnDisable runs while the entity is still registered in the space.
        enabled = false;
        space.Unsubscribe(this);
        if (this is ICastable castable)
            space.clickables.Remove(castable);
        if (this is IUIRefresh view)
            UIRefresh.Remove(view);
    }

    public bool IsAlive() => !isKilled;

    public virtual void Kill()
    {
        // A listener that is called below may call Kill again, while isKilled is still false.
        if (beingKilled)
            return;
        beingKilled = true;

        try
        {
            // An entity without a space of its own uses the one its context holds as an argument.
            // If there is none either, the removal from a space is skipped.
            space ??= context?.GetArgument<Space>()!;
            if (space is not null)
                OnRemoveFromSpace(space);
            context?.Remove(this);
            onKill?.Invoke();
            OnKill();
        }
        finally
        {
            // Set even if a step above throws. The exception still reaches the caller and the
            // remaining steps are skipped; a second Kill won't run them, because beingKilled stays
            // true.
            isKilled = true;
        }
    }

    public virtual bool EqualContent(ILiveContexted? other)
    {
        if (other is not GameEntity { isKilled: false } entity)
            return false;
        if (entity == this)
            return true;
        // Two copies of a live prototype A match because both originals are A. If either side has
        // no live original, the last line matches only an entity with its direct original, such as
        // A with its copy.
        if (entity.original && original)
            return entity.original == original;
        return entity.original == this || original == entity;
    }

    public M AddModule<M>() where M : Module, new()
    {
        var module = Module.Emit<M>(this);
        modules.Add(module);
        return module;
    }

    /// <summary>
    /// Returns the first match in the order of adding, and a module of a derived class matches too.
    /// AddModule accepts duplicates, so a second module of the same class isn't found here.
    /// </summary>
    public M? GetModule<M>() where M : Module
    {
        foreach (var module in modules)
        {
            if (module is M match)
                return match;
        }
        return null;
    }

    public bool SetupMobule<M>([NotNullWhen(true)] out M? result) where M : Module => (result = GetModule<M>()) is not null;

    public void SureToUpdate(Updater updater) => updater.UpdateOnce(this as ISelfUpdate);

    public virtual void MakeUnupdated() => updateID = int.MinValue;

    public virtual void Serialize(Writer writer)
    {
        if (_random is not null)
            writer.Write("random", _random);
        if (!string.IsNullOrEmpty(name))
            writer.Write("name", name);
        if (this is ISerializableID identified)
            writer.Write("ID", identified.ID);
        writer.Write("storageElementFlags", storageElementFlags);
    }

    /// <summary>
    /// Passes each current value as the fallback, since Serialize leaves out an empty name and a
    /// generator that was never created.
    /// </summary>
    public virtual void Deserialize(Reader reader)
    {
        _random = reader.ReadOr("random", _random);
        name = reader.ReadOr("name", name) ?? "";
        if (this is ISerializableID identified)
            identified.ID = reader.ReadOr("ID", identified.ID) ?? "";
        storageElementFlags = reader.ReadOr("storageElementFlags", storageElementFlags);
    }

    /// <summary>
    /// Identity alone decides, so renaming or loading an entity doesn't disturb sets and
    /// dictionaries that hold it.
    /// </summary>
    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => base.GetHashCode();

    public override string ToString() => $"{(string.IsNullOrEmpty(name) ? "" : name + " ")}({GetType().Name}) r{random.seed}";
}

/// <summary>Data or behaviour attached to one entity.</summary>
public class Module
{
    public GameEntity gameEntity { get; set; } = null!;

    /// <summary>
    /// The owner is assigned after the module's constructor has run, so a constructor can't use
    /// gameEntity yet.
    /// </summary>
    public static M Emit<M>(GameEntity owner) where M : Module, new() => new() { gameEntity = owner };
}

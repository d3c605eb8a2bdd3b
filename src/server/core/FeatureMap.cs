using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>
/// A part of the server, such as the store. One object serves all players, so whatever a player changes belongs in their stored state, not
/// in a field of this object.
/// </summary>
public interface IFeature
{
    /// <summary>Registers the feature's commands, states, listeners and gifts.</summary>
    void Map(FeatureMap map);
}

/// <summary>Gives a prize to the player, and completes the message that tells the client of it, for example with the new total.</summary>
public delegate void GiveGift(Call call, Prize prize, JsonObject message);

/// <summary>All commands, states, listeners and gifts that the features have registered.</summary>
public sealed class FeatureMap
{
    readonly Dictionary<Type, IFeature> _features = [];
    readonly Dictionary<Type, List<(IFeature Feature, Delegate Hear)>> _listeners = [];
    IFeature _mapping = null!;

    internal FeatureMap(IFeature[] features)
    {
        foreach (var feature in features)
        {
            _features.Add(feature.GetType(), _mapping = feature);
            feature.Map(this);
        }
    }

    internal Dictionary<string, Func<Call, JsonObject>> Commands { get; } = [];
    internal Dictionary<string, Func<Visit, JsonObject>> OpenCommands { get; } = [];
    internal Dictionary<string, Func<HttpContext, string, Task>> Routes { get; } = [];
    internal Dictionary<Gift, GiveGift> Givers { get; } = [];
    internal List<StateKind> States { get; } = [];
    internal List<string> Tables { get; } = [];

    /// <summary>
    /// Registers a command for logged-in players. It runs in a transaction. If the client repeats a request because no answer came, it gets
    /// the stored answer, and the command isn't run again.
    /// </summary>
    public void Command(string path, Func<Call, JsonObject> run) => Commands.Add(path, run);

    /// <summary>Registers a command that needs no login.</summary>
    public void OpenCommand(string path, Func<Visit, JsonObject> run) => OpenCommands.Add(path, run);

    /// <summary>
    /// Registers a handler for web requests whose path begins with this name. The handler gets the rest of the path, and runs outside the
    /// database's lock.
    /// </summary>
    public void Route(string name, Func<HttpContext, string, Task> serve) => Routes.Add(name, serve);

    /// <summary>
    /// Stores a <typeparamref name="T"/> for every player, as JSON. If <typeparamref name="T"/> gets a new property with a default value,
    /// the version can stay the same.
    /// </summary>
    /// <param name="create">
    /// Makes the state of a player who has none yet: a new player, or one who was created before the feature was added.
    /// </param>
    /// <param name="upgrade">Changes JSON of the given version into JSON of the next version.</param>
    public void State<T>(string name, Func<Call, T>? create = null, int version = 1, Action<JsonObject, int>? upgrade = null)
        where T : class, new()
    {
        if (States.Exists(kind => kind.Name == name || kind.Type == typeof(T)))
            throw new InvalidOperationException($"The state \"{name}\" or its type is kept twice.");
        States.Add(new StateKind(_mapping, name, typeof(T), create ?? (_ => new T()), version, upgrade));
    }

    /// <summary>Adds a database table, by a "CREATE TABLE IF NOT EXISTS" statement, for data outside the players' states.</summary>
    public void Table(string sql) => Tables.Add(sql);

    /// <summary>Registers a listener for news, which features pass to <see cref="Call.Tell"/>. Most types of news are in News.cs.</summary>
    public void Hear<T>(Action<Call, T> hear)
    {
        _listeners.TryAdd(typeof(T), []);
        _listeners[typeof(T)].Add((_mapping, hear));
    }

    /// <summary>Registers the method that gives this kind of gift to a player, whichever feature grants it.</summary>
    public void Gives(Gift gift, GiveGift give) => Givers.Add(gift, give);

    internal bool Has(Type feature) => _features.ContainsKey(feature);

    internal T Find<T>() where T : IFeature => (T)_features[typeof(T)];

    internal void Tell<T>(Call call, T news)
    {
        if (!_listeners.TryGetValue(typeof(T), out var listeners))
            return;
        foreach (var (feature, hear) in listeners)
        {
            try
            {
                if (!call.Player.Unreadable.Contains(feature))
                    ((Action<Call, T>)hear)(call, news);
            }
            catch (MissingState)
            {
                // This feature needs a state that can't be read, so it is skipped. If the whole command failed instead, the player couldn't
                // play at all.
            }
        }
    }
}

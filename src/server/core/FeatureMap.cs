using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>One object serves all players, so it holds numbers only: whatever changes belongs into its stored state.</summary>
public interface IFeature
{
    /// <summary>Says all that the feature answers, keeps, hears and gives.</summary>
    void Map(FeatureMap map);
}

/// <summary>Gives a prize, and adds what the client needs to its message: the total, an end date.</summary>
public delegate void GiveGift(Call call, Prize prize, JsonObject message);

/// <summary>What the features have signed up for.</summary>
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

    /// <summary>A command of a player who is logged in. It is one transaction, and copies of its request get its first answer.</summary>
    public void Command(string path, Func<Call, JsonObject> run) => Commands.Add(path, run);

    /// <summary>A command that anybody may send.</summary>
    public void OpenCommand(string path, Func<Visit, JsonObject> run) => OpenCommands.Add(path, run);

    /// <summary>Plain HTTP of any method below "/name/", outside the lock. It is given the rest of the path.</summary>
    public void Route(string name, Func<HttpContext, string, Task> serve) => Routes.Add(name, serve);

    /// <summary>Keeps a <typeparamref name="T"/> for every player, as JSON. A new member with a default needs no new version.</summary>
    /// <param name="create">The state of a player who has none yet, new or old.</param>
    /// <param name="upgrade">Changes the JSON of the given older version into that of the next.</param>
    public void State<T>(string name, Func<Call, T>? create = null, int version = 1, Action<JsonObject, int>? upgrade = null)
        where T : class, new()
    {
        if (States.Exists(kind => kind.Name == name || kind.Type == typeof(T)))
            throw new InvalidOperationException($"The state \"{name}\" or its type is kept twice.");
        States.Add(new StateKind(_mapping, name, typeof(T), create ?? (_ => new T()), version, upgrade));
    }

    /// <summary>For what belongs to no single player: a "CREATE TABLE IF NOT EXISTS" statement.</summary>
    public void Table(string sql) => Tables.Add(sql);

    /// <summary>Hears what others pass to <see cref="Call.Tell"/>, inside their command. News.cs has the common news.</summary>
    public void Hear<T>(Action<Call, T> hear)
    {
        _listeners.TryAdd(typeof(T), []);
        _listeners[typeof(T)].Add((_mapping, hear));
    }

    /// <summary>Makes this feature the one that gives a kind of gift, whoever grants it.</summary>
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
                // Whoever leans on a feature that is out is out too. Refusing would lock the player out of login and board.
            }
        }
    }
}

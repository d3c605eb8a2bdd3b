using System.Collections;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>
/// An object in the designers' files that can check its own values. The build calls <see cref="Check"/> for every such object.
/// </summary>
public interface IChecked
{
    void Check(NumberCheck check);
}

/// <summary>
/// Checks the designers' files during the build. Each mistake is reported with the file and the entry in which it was found.
/// </summary>
public sealed class NumberCheck
{
    // Both paths are relative to the content folder.
    const string FeaturesFile = "../src/server/Features.cs", StatesFile = "../src/server/core/StateKind.cs";

    readonly ContentFiles _content;
    readonly FeatureMap _map;
    readonly List<string> _mistakes = [];
    readonly HashSet<string> _offered = [];
    string _place = "";

    NumberCheck(ContentFiles content)
    {
        _content = content;
        _map = new FeatureMap(Features.Create(content, Tuning.Load(content)));
    }

    public static List<string> Run(string contentFolder, Action<string, JsonObject>? edit = null)
    {
        try
        {
            var check = new NumberCheck(new ContentFiles(contentFolder, edit));
            check.CheckLists();
            foreach (var (file, numbers) in check._content.Loaded)
                check.Walk(numbers, file, "");
            check.CheckPrices();
            return check._mistakes;
        }
        catch (InvalidDataException fault)
        {
            return [fault.Message];
        }
        catch (Exception fault) when (fault is ArgumentException or InvalidOperationException)
        {
            return [$"{FeaturesFile}: two features claim the same: {fault.Message}"];
        }
    }

    public void That(bool holds, string mistake)
    {
        if (!holds)
            _mistakes.Add($"{_place}: {mistake}");
    }

    public void Positive(double number, [CallerArgumentExpression(nameof(number))] string entry = "") =>
        That(number > 0, $"{Written(entry)}: must be above 0.");

    public void Picture(string name, [CallerArgumentExpression(nameof(name))] string entry = "") =>
        That(Pictures.Exists(_content.Folder, name), $"{Written(entry)}: there is no picture \"{name}\".");

    /// <param name="ids">The ids, each with its place in the file, such as "games[2].id".</param>
    public void Unique<T>(IEnumerable<(string Entry, T Id)> ids)
    {
        foreach (var same in ids.GroupBy(each => each.Id))
            That(same.Count() == 1, $"{same.Last().Entry}: {same.First().Entry} is \"{same.Key}\" already.");
    }

    /// <param name="entry">The key under which the product's name stands in the file.</param>
    public void Product(string entry, string? product)
    {
        if (product == null)
            return;
        _offered.Add(product);
        var products = Numbers<CatalogueNumbers>().Products.Keys;
        if (!products.Contains(product))
            That(false, $"{entry}: \"{product}\" has no price; nearest: {Nearest(product, products)}.");
    }

    /// <summary>Returns the numbers of the file that is read as a <typeparamref name="T"/>.</summary>
    public T Numbers<T>() => _content.Loaded.Select(loaded => loaded.Numbers).OfType<T>().First();

    internal bool CanGive(Gift gift) => _map.Givers.ContainsKey(gift);

    // The compiler doesn't notice if a feature is missing in Features.cs, or a state in StateKind.cs.
    void CheckLists()
    {
        _place = FeaturesFile;
        foreach (var type in typeof(IFeature).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IFeature))))
            That(_map.Has(type), $"{type.Name} is missing here.");

        _place = StatesFile;
        foreach (var type in _map.States.Select(kind => kind.Type))
            That(StatesJson.Default.GetTypeInfo(type) != null, $"{nameof(StatesJson)} needs [JsonSerializable(typeof({type.Name}))].");
    }

    // If an offer misspells a product's name, that has been reported already. This check is then skipped, because it would report the
    // correctly spelt product too, as one that nothing offers.
    void CheckPrices()
    {
        var products = Numbers<CatalogueNumbers>().Products.Keys;
        _place = "server/catalogue.json: products";
        if (_offered.IsSubsetOf(products))
            That(_offered.Count == products.Count, $"nothing offers {string.Join(", ", products.Except(_offered))}.");
    }

    void Walk(object? value, string file, string entry)
    {
        _place = entry == "" ? file : $"{file}: {entry}";
        (value as IChecked)?.Check(this);
        if (value is IWeighted[] choices)
            That(choices.All(choice => choice.Weight >= 0) && (choices is [] || choices.Any(choice => choice.Weight > 0)), "bad weights.");

        foreach (var (name, inner) in PartsOf(value))
            Walk(inner, file, $"{entry}{name}".TrimStart('.'));
    }

    static string Written(string member) => JsonNamingPolicy.CamelCase.ConvertName(member);

    static string Nearest(string name, IEnumerable<string> known)
    {
        return string.Join(", ", known.OrderByDescending(other => Alike(name, other) + Alike(name.Reverse(), other.Reverse())).Take(3));

        static int Alike(IEnumerable<char> one, IEnumerable<char> other) => one.Zip(other).Count(signs => signs.First == signs.Second);
    }

    // Computed properties are left out, because they may throw if the numbers are wrong.
    static IEnumerable<(string Name, object? Value)> PartsOf(object? value) => value switch
    {
        IDictionary map => map.Keys.Cast<object>().Select(key => ($".{key}", map[key])),
        IList list => list.Cast<object?>().Select((item, index) => ($"[{index}]", item)),
        not null when value.GetType().Assembly == typeof(NumberCheck).Assembly => value.GetType().GetProperties()
            .Where(member => member.CanWrite)
            .Select(member => ($".{Written(member.Name)}", member.GetValue(value))),
        _ => [],
    };
}

using Vexo.App;
using Zentro;

namespace Gemtide.Pack;

/// <summary>Finds the services that the start forgets. What such a one adds to the game would be missing without a word.</summary>
static class StartedServices
{
    const string List = "../src/game/app/start/Init.cs";

    /// <param name="source">The content folder. A copy without the code beside it has nothing to check.</param>
    public static void Check(string source, Action<Place, string> report)
    {
        if (!Directory.Exists(Path.Combine(source, "../src")))
            return;

        var started = File.ReadLines(Path.Combine(source, List)).Select(line => line.Trim().Split(' ', '.'))
            .Where(words => words is ["_", "=", .., _, "Instance;"]).Select(words => words[^2]).ToHashSet();
        foreach (var type in typeof(Init).Assembly.GetTypes().Where(HasPartInStart))
            if (!started.Contains(type.Name))
                report(new Place(List, 1), $"{type.Name} is missing here");
    }

    static bool HasPartInStart(Type type) => type.BaseType is { IsConstructedGenericType: true } parent
        && parent.GetGenericTypeDefinition() == typeof(SingletonObject<>) && type.GetMethod("Initialize", Member.Declared, []) != null;
}

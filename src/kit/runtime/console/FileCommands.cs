/*
 * Offers two quick commands, which Commands finds by their attribute and whose returned text it
 * prints: one shows a text file, the other checks that a text survives being written and read
 * back.
 */
namespace Zentro.Terminal;

static class FileCommands
{
    [QuickCommand("loadtext", "Data/Pages.zs", "Load StreamingAssets/Data/Pages.zs file and show text")]
    static string LoadTextCommand(string path)
    {
        var root = Path.GetFullPath(TextData.GetPath(TextCatalog.StreamingAssets)!);
        // GetFullPath resolves any "..", and the separator after the root keeps out a sibling
        // folder whose name merely begins with the root's name.
        var isShipped = Path.GetFullPath(path, root).StartsWith(Path.TrimEndingDirectorySeparator(root) + Path.DirectorySeparatorChar);
        return isShipped && TextData.LoadText(path) is { Length: > 0 } text
            ? ZConsole.Plain(text)
            : ZConsole.Error("The file is empty or doesn't exist");
    }

    [QuickCommand("serializator test", description: "test method")]
    static string TestSerializator()
    {
        var sample = new LocalizedText { text = """Signs of the format: "{a}", b:\""" };
        var copy = Serializator.FromTextData<LocalizedText>(sample.ToRaw());
        return $"{sample.ToRaw()}\n{(copy?.text == sample.text ? ZConsole.Success("Success!") : ZConsole.Error("It reads back changed"))}";
    }
}

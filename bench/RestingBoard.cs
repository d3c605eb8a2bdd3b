namespace Gemtide.Bench;

/// <summary>Counts the frames that allocate memory without need while a board with special gems is left alone for a minute.</summary>
public abstract class RestingBoard(string whose, Func<PlayedGame> start) : Figure
{
    public override IEnumerable<Row> Measure()
    {
        using var game = start();
        game.Paints = true;
        game.UntilAllIsDownloaded();
        game.SetBoard("*.o.|.-");
        game.Pass(20);

        var step = () => game.Step();
        var labels = Scene.FindAll<Label>().ToList();
        var costly = 0;
        for (var frame = 0; frame < 3600; frame++)
        {
            // A frame may allocate if it changes a text or starts a sound, such as the next piece of music.
            var (texts, heard) = (Texts(), game.Heard.Count);
            if (Once(step).Bytes > 0 && game.Heard.Count == heard && Texts().SequenceEqual(texts))
                costly++;
        }
        return [new Row($"{whose} at rest: frames that allocate, texts unchanged", "", costly, "allowed", 0)];

        List<string> Texts() => labels.ConvertAll(label => label.Text);
    }
}

/// <summary>A veteran's board shows running countdowns for moves, boosts and events.</summary>
public sealed class RestingVeteran() : RestingBoard("Veteran", () => Veteran.Start());

public sealed class RestingNewcomer() : RestingBoard("Newcomer", () => PlayedGame.Start());

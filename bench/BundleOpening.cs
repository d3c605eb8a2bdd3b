namespace Gemtide.Bench;

/// <summary>
/// Measures how long it takes to read a downloaded bundle from the disk and to create the popup that the bundle contains.
/// </summary>
public sealed class BundleOpening : Figure
{
    const int BudgetMilliseconds = 30;

    public override IEnumerable<Row> Measure()
    {
        GameStart.WarmUp();
        using var game = PlayedGame.Start();
        var path = Path.Combine(Folders.Home, "bundle");
        File.WriteAllBytes(path, TwoMegabytes());

        // Gives the game time to warm up in the background. In real play, it does so while the player looks at the board.
        Thread.Sleep(TimeSpan.FromSeconds(2));
        game.Pass(1);

        var first = Once(Open);
        var costs = Compare(Open, () => File.ReadAllBytes(path));
        yield return new Row("First 2 MB bundle: open, copy its popup of 68 objects", "ms", first.Milliseconds, "budget",
            BudgetMilliseconds);
        yield return new Row("The same later", "ms", costs[0].Milliseconds, "reading the file", costs[1].Milliseconds, Most: null);

        var template = Bundle.Open(path)!.Load<SceneObject>("Popup")!;
        var copying = CostOf(() => template.Instantiate().DestroyNow());
        yield return new Row("Copy and destroy that popup", "ms", copying.Milliseconds, "a frame", 1000 / 60.0, Most: null);

        void Open()
        {
            var bundle = Bundle.Open(path)!;
            bundle.Load<SceneObject>("Popup")!.Instantiate().DestroyNow();
            bundle.Close();
        }
    }

    static byte[] TwoMegabytes()
    {
        var rows = string.Concat(Enumerable.Repeat("""
            <object use="shared/button-blue" text="ROW">
              <object use="shared/badge" text="1" /><object><Image sprite="own" /></object>
            </object>
            """, 12));
        var popup = $"""<object use="shared/popup"><object name="panel/list"><ColumnLayout />{rows}</object></object>""";

        // Random pixels can't be compressed, so the bundle is really 2 MB large.
        var (width, height) = (1024, 512);
        var noise = new byte[width * height * 4];
        new Random(1).NextBytes(noise);
        return Package.Write("bench",
        [
            (EntryKind.Template, "Popup", Element.Parse(popup, "Popup").ToBytes()),
            (EntryKind.Sprite, "own", new SpriteRecord(0, width, height, 0, 0, width, height, default, default, false).ToBytes()),
            (EntryKind.FullPage, "0", PagePixels.Encode(noise)),
        ]);
    }
}

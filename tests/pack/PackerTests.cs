/*
 * Runs Packer over a small content folder and checks what it reports and what it leaves behind.
 * Write puts a file under content, Pack turns content into out with the help of cache and returns
 * the problems, and Open reads a finished pack back through Library. Open therefore needs a Pack
 * that found nothing wrong. The tests share nothing but the helpers: xUnit creates a new object
 * for each test case, so a case starts with a scratch folder of its own that holds one drawing.
 */
using Pelagon.FilteredLoggerConfigurator;

namespace Gemtide.Pack.Tests;

public sealed class PackerTests : IDisposable
{
    readonly ScratchFolder _folder = new();

    /// <summary>
    /// The drawing "dot" is the only picture in most tests, so hints such as "there is: dot" can
    /// name it, and templates can use it without writing a picture first.
    /// </summary>
    public PackerTests() => Write("art/dot.svg", Svg(20, 10, "#f00"));

    public void Dispose() => _folder.Dispose();

    [Theory]
    [InlineData("templates/a.xml", "<object>\n<Imag /></object>", "Image")]
    [InlineData("templates/a.xml", "<object><Image\nsprit='dot' /></object>", "Sprite")]
    [InlineData("templates/a.xml", "<object>\n<Image sprite='dots' /></object>", "there is: dot")]
    [InlineData("templates/a.xml", "<object>\n<Image color='red' /></object>", "#1d1147")]
    [InlineData("templates/a.xml", "<object>\n<Label align='Middle' /></object>", "Center")]
    [InlineData("templates/a.xml", "<object><object name='face' />\n<UiButton target='fase' /></object>", "face")]
    [InlineData("templates/a.xml", "<object><object name='face' />\n<UiButton target='face' /></object>", "Graphic")]
    [InlineData("templates/a.xml", "<object>\n<UiButton clicked='.:Nothing' /></object>", "no method")]
    [InlineData("templates/a.xml", "<object>\n<object rect='top 1 2' /></object>", "top x y width height")]
    [InlineData("templates/a.xml", "<object>\n<object size='2' /></object>", "scale")]
    [InlineData("templates/a.xml", "<object>\n<object text='hi' /></object>", "Label")]
    [InlineData("templates/a.xml", "<object>\n<object use='a' /></object>", "includes itself")]
    [InlineData("templates/a.xml", "<object>\n<Animator play='gone' /></object>", "no Clip \"gone\"")]
    [InlineData("templates/a.xml", "<object><Animator>\n<state name='A' then='B' /></Animator></object>", "there is: A")]
    [InlineData("templates/a.xml", "<object>\n</objec>", "end tag")]
    [InlineData("templates/a.xml", "<object>\n<Label text='You & me' /></object>", "&amp;")]
    [InlineData("templates/a.xml", "<object>\n<Label text='Salt&Pepper' /></object>", "&amp;")]
    [InlineData("templates/a.xml", "<object>\n<AudioSource clip='gone' /></object>", "no sound")]
    [InlineData("templates/a.xml",
        "<object><object name='b' /><Animator><state name='A'>\n<track of='c' /></state></Animator></object>", "is: b")]
    [InlineData("templates/a.xml",
        "<object><Animator><state name='A'>\n<event call='SetTriger' with='A' /></state></Animator></object>", "SetTrigger")]
    [InlineData("templates/a.xml", "<object>\n<OutOfMovesPopup /></object>", "_openStoreButton")]
    [InlineData("clips/a.xml", "<clip>\n<track scale='1: 0; 0: 1' /></clip>", "comes after")]
    [InlineData("clips/a.xml", "<clip>\n<track scale='0: 0; 1: 1 OutBak' /></clip>", "OutBack")]
    [InlineData("bundles/b/assets/a.xml", "\n<Material texture='gone' />", "dot")]
    [InlineData("art/a.svg", "\n<svg viewBox='0 0 9 9' data-slice='5,5,5,5' />", "don't fit")]
    [InlineData("art/a.svg", "\n<svg viewBox='0 0 9 9' data-part-of='gone.svg' />", "gone.svg")]
    [InlineData("art/a.svg", "<svg viewBox='0 0 9 9'>\n<g></svg>", "end tag")]
    [InlineData("data/a.zs", "{\"type\":\"Zentro.Music\",\n\"ID\" : \"a\"}", "before the colon")]
    [InlineData("data/a.zs", "{\"items\":\n[\"a\"]}", "lists are in braces")]
    [InlineData("data/a.zs", "{\"a\":\"1\"\n\"b\":\"2\"}", "comma")]
    [InlineData("data/a.zs", "{\"items\":{\n}", "ends before")]
    [InlineData("data/a.zs", "{\"items\":{\n{\"type\":\"Zentro.Musik\"}}}", "Zentro.Musik")]
    [InlineData("data/a.zs", "{\"type\":\"Zentro.Music\",\n\"pth\":\"a\"}", "path")]
    [InlineData("data/a.zs", "{\"type\":\"Zentro.AudioSettings\",\n\"musicVolume\":\"0,5\"}", "0,5")]
    [InlineData("data/a.zs", "{\"type\":\"Zentro.MusicController\",\n\"music\":\"true\"}", "is read as")]
    [InlineData("data/a.zs", "{\"items\":{\n{\"type\":\"Zentro.Store.StoreTopic\", \"ID\":\"a\", \"icon\":\"dots\"}}}", "there is: dot")]
    [InlineData("data/a.zs", "{\"type\":\"Zentro.Music\",\n\"path\":\"Bom.ogg\"}", "there is: Boom.ogg")]
    [InlineData("data/a.zs", "{\"slots\":{\n\"$cells\":{\"row\":{\". .\"}, \".\":{\"ID\":\"Chip\"}}}}", "drawn in \"rows\"")]
    [InlineData("data/a.zs", "{\n\"item\":{{\"type\":\"Zentro.Music\", \"ID\":\"a\"}}}", "their list \"items\"")]
    [InlineData("data/a.zs", "{\"items\":{},\n\"more\":\"1\"}", "nothing reads \"more\"")]
    [InlineData("rules/sounds.json", "{ \"loud\": [\n\"Bom*\"] }", "there is: Boom")]
    [InlineData("rules/sounds.json", "{\n\"atOnc\": 1 }", "atOnce")]
    [InlineData("assets/Core/config.json", "{\n\"servicesFacad\": {} }", "servicesFacade")]
    [InlineData("assets/Core/config.json", "{ \"servicesFacade\": {\n\"waitForRemote\": true } }", "waitForRemoteConfig")]
    [InlineData("assets/Core/config.json", "{ \"CoreAssets\": {\n\"timeout\": \"soon\" } }", "a whole number belongs here, not \"soon\"")]
    [InlineData("assets/Core/config.json", "{ \"CoreAssets\": {\n\"timeout\": 5, } }", "comma")]
    [InlineData("assets/Core/config.json",
        "{ \"CrossPromo\": {\n\"waterfallsSource\": \"Pelagon.CrossPromo.WaterfallSource\" } }", "CrossPromoWaterfallSource")]
    [InlineData("assets/Core/config.json",
        "{ \"AdvertisementsConfigNode\": { \"adUnitConfigs\": [\n{ \"adUnitResultType\": \"IBanner\" }] } }", "IBannerAdResult")]
    [InlineData("assets/Core/CoreModuleVersions.json", "[{ \"id\": \"ads\" },\n{ \"id\": \"ads\" }]", "\"ads\" is listed already")]
    [InlineData("assets/Core/CoreModuleVersions.json", "[{\n\"idd\": \"ads\" }]", "there is: id")]
    [InlineData("assets/Core/remoteConfig.json", "{\n\"CORE_CONFIG_DIFF\": { \"consent\": {} } }", "a text belongs here")]
    [InlineData("assets/Core/remoteConfig.json", "{\n\"GREETING\": \"Ol\uFFFD\" }", "UTF-8")]
    [InlineData("server/user.json", "{ \"popupsFlowSettings\": {\n\"loginPopups\": [\"Sale\"] } }", "Sales")]
    [InlineData("server/design.json",
        "{ \"managerDesignEngine\": { \"SideButtonsSettings\": { \"GamePlayView\": {\n\"LeftColumn\": [\"Digg\"] } } } }", "Dig")]
    public void Wrong_content_is_refused_with_its_line_and_a_hint(string file, string text, string hint)
    {
        // Gives the hints a sound called Boom to suggest. The empty file is itself refused when
        // nothing else is wrong, as the next test shows, so the single problem expected below also
        // means that the mistake in the text is reported without it.
        Write("sounds/ogg/Boom.ogg", "");
        Write(file, text);

        var problem = Assert.Single(Pack());

        // The file is compared as a full path, since Packer gets the full path of the content
        // folder.
        Assert.Equal(new Place(PathOf($"content/{file}"), 2), problem.Place);
        Assert.Contains(hint, problem.Message);
        // The folder was new, so a pack found here could only come from the refused run.
        Assert.False(File.Exists(PathOf("out/game.pack")));
    }

    [Fact]
    public void A_file_that_holds_no_sound_is_refused()
    {
        Write("sounds/ogg/Boom.ogg", "");

        Assert.Equal(new Place(PathOf("content/sounds/ogg/Boom.ogg"), 1), Assert.Single(Pack()).Place);
    }

    [Theory]
    [InlineData("\". .x\"", "has no \"x\"")]
    [InlineData(".", "the level's size is 2x1")]
    public void Cells_that_a_level_cannot_have_are_refused(string row, string hint)
    {
        Write("data/a.zs", "{\"size\": \"2x1\", \"slots\":{\n\"$cells\": {\"rows\":{" + row + "}, \".\":{\"ID\":\"Chip\"}}}}");

        var problem = Assert.Single(Pack());
        Assert.Contains(hint, problem.Message);
        Assert.Equal(2, problem.Place.Line);
    }

    [Fact]
    public void Every_sprite_shows_its_own_drawing_up_to_its_rim_in_both_sizes()
    {
        // A fixed seed gives the same sizes in each run, so a failure can be repeated.
        var random = new Random(1);
        // The upper bounds are exclusive: the first drawing may be up to 1499 wide, the others up
        // to 699, and heights go from 3 to 499.
        var sizes = Enumerable.Range(0, 60).Select(i => (Width: random.Next(3, i == 0 ? 1500 : 700), Height: random.Next(3, 500))).ToList();
        // The number of the drawing is its name and also the red part of its colour, so a pixel
        // tells which drawing it belongs to. This works for up to 256 drawings.
        foreach (var (i, size) in sizes.Index())
            Write($"art/{i}.svg", Svg(size.Width, size.Height, $"rgb({i},255,0)"));
        Assert.Empty(Pack());

        var library = Open("game");
        // Sprites share textures, so loaded pixels are kept for each texture and size instead of
        // being loaded again for each sprite.
        var pages = new Dictionary<(Texture, bool), Pixels>();
        foreach (var (i, size) in sizes.Index())
            foreach (var half in new[] { false, true })
            {
                var sprite = library.Load<Sprite>($"{i}")!;
                Assert.Equal(new Vector2(size.Width, size.Height), sprite.Size);
                if (!pages.TryGetValue((sprite.Texture, half), out var page))
                    pages[(sprite.Texture, half)] = page = sprite.Texture.Load(half);

                // When a sprite is drawn, filtering also reads pixels up to half a pixel outside of it.
                var (scale, reach) = (new Vector2(page.Width, page.Height), new Vector2(0.49f));
                // Region is a fraction of the page, so multiplying by the page's size gives
                // pixels. If a sprite covers the pixels 10 to 29, its edges are 10 and 30, and the
                // corners become 9.51 and 30.49. Cut to whole numbers these are the pixels 9 and
                // 30, one beyond the sprite on either side, where its colour has to go on.
                foreach (var corner in new[] { sprite.Region.Min * scale - reach, sprite.Region.Max * scale + reach })
                {
                    // A sprite may touch the edge of its page. Without the clamp, the corner would
                    // then lie outside and the index below would be wrong.
                    var at = Vector2.Clamp(corner, default, scale - Vector2.One);
                    // Pixels are stored row by row with four bytes each, so pixel (3, 2) of a page
                    // 100 wide starts at byte (2 * 100 + 3) * 4 = 812. The exact comparison also
                    // fails if a neighbour's colour is mixed in.
                    Assert.Equal([(byte)i, 255, 0, 255], page.Bytes.AsSpan(((int)at.Y * page.Width + (int)at.X) * 4, 4).ToArray());
                }
            }
    }

    [Fact]
    public void A_part_of_a_drawing_shows_its_own_area()
    {
        // The red square covers x from -8 to 0, just left of this drawing's own view. So "wide" is
        // transparent, while "west", which has no shapes of its own and views that area of the
        // same drawing, is red.
        Write("art/wide.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8 8'><path d='M-8 0H0V8H-8Z' fill='#f00'/></svg>");
        Write("art/west.svg", "<svg viewBox='-8 0 8 8' data-part-of='wide.svg'/>");
        Assert.Empty(Pack());

        Assert.Equal([0, 0, 0, 0], Shown("wide"));
        Assert.Equal([255, 0, 0, 255], Shown("west"));

        // Reads the pixel in the middle of the sprite, away from its edges.
        byte[] Shown(string name)
        {
            var sprite = Open("game").Load<Sprite>(name)!;
            var page = sprite.Texture.Load(half: false);
            var at = sprite.Region.Center * new Vector2(page.Width, page.Height);
            return page.Bytes.AsSpan(((int)at.Y * page.Width + (int)at.X) * 4, 4).ToArray();
        }
    }

    [Fact]
    public void A_bundle_uses_what_is_built_in_and_keeps_borders_pivot_and_premultiplied_colours()
    {
        Write("templates/shared/base.xml", "<object><Image sprite='dot' /></object>");
        // The size of 20x40 and the pivot at 5,40 are chosen so that the fractions checked below
        // are exact.
        Write("bundles/deep/name/art/own.svg", Svg(20, 40, "rgba(255,255,255,0.5)", "data-slice='1,2,3,4' data-pivot='5,40'"));
        Write("bundles/deep/name/templates/Popup.xml", "<object use='shared/base'><object><Image sprite='own' /></object></object>");
        Assert.Empty(Pack());

        // The bundle's pack holds neither "shared/base" nor "dot". Both are found because the
        // game's library is passed as the built-in one.
        var images = Open("bundles/deep/name", Open("game")).Load<SceneObject>("Popup").GetAllInChildren<Image>();

        Assert.Equal(["dot", "own"], images.Select(image => image.Sprite!.Name));
        var own = images[1].Sprite!;
        // The pivot becomes a fraction of the size: 5 / 20 = 0.25. Its height is counted from the
        // bottom, while the drawing counts from the top, so 40 of 40 becomes 0.
        Assert.Equal((new Edges(1, 2, 3, 4), new Vector2(0.25f, 0)), (own.Borders, own.Pivot));
        // White at half opacity gives 255 * 0.5 = 127.5 for the alpha and, once multiplied by it,
        // for each colour too. Colours that weren't premultiplied would still be 255. The whole
        // page is checked, so it may not have empty pixels either.
        Assert.All(own.Texture.Load(half: false).Bytes, part => Assert.InRange(part, 127, 128));
    }

    [Fact]
    public void The_SDKs_files_are_packed_without_comments_and_byte_order_mark()
    {
        // File.WriteAllText adds no byte order mark by itself, so the text has to bring one.
        Write("assets/Core/config.json", "\uFEFF{ // Seconds.\n\"CoreAssets\": { \"timeout\": 5 } }");
        Assert.Empty(Pack());

        Assert.Equal("""{"CoreAssets":{"timeout":5}}""", Open("game").Load<string>("Core/config"));
    }

    [Fact]
    public void A_log_filter_of_the_SDK_may_have_every_bit_set()
    {
        // The key comes from the SDK's constant, so the test follows if it changes. int.MaxValue
        // has all 31 bits below the sign set.
        Write("assets/Core/config.json",
            $$"""{ "{{LoggerConfiguratorConfigNode.ConfigKey}}": { "devBuildFilterSettings": { "typeFilter": {{int.MaxValue}} } } }""");

        Assert.Empty(Pack());
    }

    [Fact]
    public void Only_changed_files_are_written_again_and_outputs_of_deleted_files_are_deleted()
    {
        Write("templates/a.xml", "<object />");
        Write("bundles/kept/art/own.svg", Svg(8, 8, "#00f"));
        Write("server/gone.json", "{}");
        Pack();
        var longAgo = new DateTime(2020, 1, 1);
        // Gives all files the same old time, including the outputs of the first run. Whatever the
        // second run writes then stands out by its newer time.
        foreach (var file in Packer.FilesIn(_folder.Path))
            File.SetLastWriteTime(file, longAgo);

        Write("templates/a.xml", "<object tag='new' />");
        File.Delete(PathOf("content/server/gone.json"));
        Pack();

        // The template is listed because the test itself has just written it. Of the outputs only
        // the game's pack may be new: the pack of bundles/kept has to keep its old time.
        Assert.Equal([PathOf("content/templates/a.xml"), PathOf("out/game.pack")],
            Packer.FilesIn(_folder.Path).Where(file => File.GetLastWriteTime(file) != longAgo));
        // The deleted file was the only one in its folder, so the emptied output folder has to go
        // as well.
        Assert.False(Path.Exists(PathOf("out/server")));
    }

    /// <summary>
    /// Draws one colour far beyond the view, from -9 to 2000, so the picture is filled right up to
    /// its edges without blended pixels. Width and height have to stay below 2000 for that. The
    /// last parameter adds attributes to the svg tag.
    /// </summary>
    static string Svg(int width, int height, string fill, string more = "") =>
        $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 {width} {height}' {more}>"
        + $"<path d='M-9-9H2000V2000H-9Z' fill='{fill}'/></svg>";

    [Fact]
    public void The_servers_drawings_become_pictures_and_a_mistake_in_its_numbers_stops_the_build()
    {
        Write("server/pictures/dig/icon.svg", Svg(20, 10, "#f00"));
        Assert.Empty(Pack());
        using (var picture = SkiaSharp.SKBitmap.Decode(PathOf("out/server/pictures/dig/icon.png")))
            Assert.Equal((20, 10, SkiaSharp.SKColors.Red), (picture.Width, picture.Height, picture.GetPixel(5, 5)));

        Write("rules/board.json",
            """{ "columns": 7, "rows": 9, "colors": 5, "specials": [], "combinations": [], "mixes": [], "recipes": [] }""");
        // "Mach3" is the mistake. The message has to begin with the path of names that leads to it
        // in the file.
        Write("server/game.json", """{ "board": { "coinsPerChip": { "Mach3": 100 } } }""");

        var problem = Assert.Single(Pack());
        Assert.Equal(PathOf("content/server/game.json"), problem.Place.File);
        Assert.StartsWith("board.coinsPerChip.Mach3", problem.Message);
    }

    /// <summary>
    /// Creates a new Packer each time, so a second run knows about the first only through the
    /// folders.
    /// </summary>
    List<Problem> Pack() => new Packer(PathOf("content"), PathOf("out"), PathOf("cache")).Run();

    /// <summary>
    /// Takes the pack's path below out, without its extension. Names that a bundle doesn't hold
    /// itself are looked up in the built-in library.
    /// </summary>
    Library Open(string name, Library? builtIn = null) =>
        new(Package.OpenChecked(File.ReadAllBytes(PathOf($"out/{name}.pack"))), builtIn) { Preloads = false };

    /// <summary>
    /// GetFullPath also turns the slashes into those of the platform, so the result can be compared
    /// with the paths that Packer reports.
    /// </summary>
    string PathOf(string name) => Path.GetFullPath(name, _folder.Path);

    void Write(string name, string text)
    {
        // WriteAllText doesn't create folders, so this comes first. An existing file is replaced,
        // which the test of changed files relies on.
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf($"content/{name}"))!);
        File.WriteAllText(PathOf($"content/{name}"), text);
    }
}

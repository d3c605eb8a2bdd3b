/*
 * Tests drawing and layout parts by their visible result. The gallery test lays out small
 * templates in a grid, takes one picture and checks the colours at given points; the focus test
 * reads a row of a tiny picture. The layout test changes the screen's shape and a referenced value
 * and looks at which objects are shown. The last test checks the point generator by numbers,
 * without a host.
 */
using Zentro;
using Zentro.Shapes;

namespace Gemtide.Game.Tests.Kit;

public sealed class GraphicTests
{
    const string Diamond = """
        <meshAsset vertices="0 1, 1 0, 0 -1, -1 0" triangles="0, 1, 2, 0, 2, 3">
          <borders><item points="0, 1, 2, 3" directions="0 1, 1 0, 0 -1, -1 0" /></borders>
        </meshAsset>
        """;

    /// <summary>
    /// A right triangle, 2 wide and 1 high, with its right angle at the lower left. Stretched over
    /// a cell of 160, it covers -70,50 and not 70,50; flipped, the other way round. With its aspect
    /// kept it is 80 high, from -40 to 40, so -70,-60 stays black.
    /// </summary>
    const string Wedge = """<mesh Points="0 0 0, 0 1 0, 2 0 0" Triangles="0, 1, 2" />""";
    const string Shape = $"""<MeshUI Color="#0f0" scalingMode="Stretch" options="Antialising">{Diamond}</MeshUI>""";

    /// <summary>
    /// Parts that are each drawn into a cell of 160 x 160 pixels. The probes are points, measured from the cell's centre, with the colour
    /// that is expected there: r, g, b, or k for the black background.
    /// </summary>
    static readonly (string Name, string Parts, string Probes)[] Gallery =
    [
        ("circle", """<UICircle color="#f00" smoothBorderSize="6" />""", "0,70 r; 70,70 k"),
        ("three segments", """<UICircle color="#f00" segments="2" />""", "60,0 r; -60,0 k"),
        ("mesh", $"""<UIMesh color="#0f0" flipHorizontal="true">{Wedge}</UIMesh>""", "70,50 g; -70,50 k"),
        ("mesh, aspect", $"""<UIMesh color="#0f0" preserveAspect="true">{Wedge}</UIMesh>""", "-70,-30 g; -70,-60 k"),
        ("focus", """<UIFocus sprite="ui-panel" pixelsPerUnitMultiplier="2" />""", "90,0 k"),
        ("plain focus", """<UIFocus color="#00f" />""", "70,70 b; 90,0 k"),
        ("particles", """
            <Particles sprite="fx-star" count="1" lifetime="99" size="10" radius="10" direction="0" />
            <UIParticleSystem sprite="fx-star" color="#f00" scale="5" />
            """, "50,0 r; 10,0 k"),
        ("instancer", """<UIInstancer source="../circle:UICircle" />""", "0,70 r; 70,70 k"),
        ("gradient", """<Image /><UIGradient gradient="#f00; #00f" angle="90" />""", "0,-75 r; 0,75 b"),
        ("radial", """<UICircle /><UIGradient GradientType="Radial" gradient="#0f0; #00f" />""", "0,0 g; 0,76 b"),
        ("legacy, multiplied", """<Image color="#ff0" /><UIGradientLegacy StartColor="#f0f" EndColor="#0ff" multiply="true" />""",
            "0,75 r; 0,-75 g"),
        ("outline", """<UICircle color="#0f0" /><UIOutline2 effectColor="#00f" outlineSize="14" />""", "0,70 g; 0,87 b"),
        ("text", """
            <Label text="I" size="200" outline="0" />
            <UIGradientLegacy StartColor="#f00" EndColor="#0f0" />
            <UIOutline2 effectColor="#00f" outlineSize="10" />
            """, "0,62 r; 0,-62 g"),
        ("line", """<ZLineUI Color="#f00" Thickness="20" points="-70 -70, 0 0, 70 -70" />""", "-35,-35 r; 0,-60 k"),
        ("squircle", """<ZSquircleUI /><UIGradient gradient="#f00; #00f" />""", "-75,0 r; 78,78 k"),
        ("mesh outline", Shape + """<OutlineMeshEffect color="#f00" lineWidth="24" order="Above" />""", "0,0 g; 40,40 r"),
        ("mesh shadow", Shape + """<ShadowMeshEffect color="#00f" offset="20 -20" smooth="8" />""", "0,0 g; 50,-50 b"),
        ("mesh extrusion", Shape + """<ExtrudeMeshEffect color="#f00" offset="0 -24" />""", "0,0 g; 40,-52 r"),
    ];

    [Fact]
    public void Every_graphic_and_effect_shows_in_a_picture_and_makes_no_garbage() => Isolated.Run(() =>
    {
        using var host = new KitHost { Paints = true };
        Camera.Main!.Background = Color.Black;
        // Four cells to a row, 250 apart, with rows 320 apart. Index 17 gives 17 % 4 = 1 and 17 /
        // 4 = 4, so its centre is at -125, -580. The cells are found again by name, so names must
        // differ.
        var cells = Gallery.Select((cell, index) => $"""
            <object name="{cell.Name}" rect="center {index % 4 * 250 - 375} {700 - index / 4 * 320} 160 160">
              {cell.Parts}
              <object rect="center 0 -140 240 40"><Label text="{cell.Name}" font="Text" size="28" /></object>
            </object>
            """);
        Written.Template($"""<object rect="fill">{string.Concat(cells)}</object>""").Instantiate(host.Find("canvas").Transform);
        host.Pass(4);
        host.Picture("kit-graphics");

        var pixels = Camera.Main.TakePicture(Screen.Width, Screen.Height);
        foreach (var (name, _, probes) in Gallery)
        {
            // Cuts the letter off a probe, "0,70 r" to "0,70", and puts the seen colour in its
            // place. A failure then shows the whole row beside the expected one.
            var seen = probes.Split("; ").Select(probe => probe[..^2]).Select(point => $"{point} {ColorAt(pixels, name, point)}");
            Assert.Equal((name, probes), (name, string.Join("; ", seen)));
        }

        Assert.Equal(0, TestHost.Garbage(() => host.Step(30)));
        Assert.Empty(host.Errors);

        char ColorAt(Pixels picture, string cell, string point)
        {
            // Points count upwards from the cell's centre while the picture's rows run down from
            // the top, hence Height minus Y. A pixel takes four bytes, of which the first three
            // are red, green and blue.
            var at = host.PixelOf(host.Find(cell)) + new Vector2([.. point.Split(',').Select(float.Parse)]);
            var rgb = picture.Bytes.AsSpan(4 * ((picture.Height - (int)at.Y) * picture.Width + (int)at.X), 3).ToArray();
            // One strong channel names the colour, none means black, and two or more give '?',
            // which matches no probe. Yellow multiplied by magenta leaves just red, so the
            // multiplied gradient passes with r at its top.
            return rgb.Count(part => part > 80) switch { 0 => 'k', 1 => "rgb"[Array.IndexOf(rgb, rgb.Max())], _ => '?' };
        }
    });

    [Fact]
    public void A_focus_frame_dims_all_around_it_with_the_edge_of_its_sprite() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        const int side = 32;
        var bytes = new byte[side * side * 4];
        // A black sprite with a clear round hole of radius 11 around the middle, 15.5. The borders
        // of 15 leave two pixels between them, so the hole's edge lies in the border parts.
        for (var i = 0; i < side * side; i++)
            bytes[4 * i + 3] = (byte)(Vector2.Distance(new Vector2(i % side, i / side), new Vector2(15.5f)) < 11 ? 0 : 255);

        Camera.Main!.Background = Color.White;
        var focus = new SceneObject("focus", host.Find("canvas").Transform).Add<UIFocus>();
        focus.Rect.Size = new Vector2(540);
        focus.sprite = new Sprite(new Texture(new Pixels(side, side, bytes))) { Borders = new Edges(15, 15, 15, 15) };
        (focus.extraBorder, focus.extraBorderUV, focus.pixelsPerUnitMultiplier) = (2000, 0.5f, 0.2f);
        host.Picture("kit-focus");

        // Row 8 of 16 crosses the middle, and one byte in four is its red. The expected values
        // belong to columns 0, 1, 3, 5, 7 and 8: dark outside, white within. The other three are
        // not judged.
        var row = Camera.Main.TakePicture(9, 16).Bytes.Skip(8 * 9 * 4).Take(9 * 4).Where((_, index) => index % 4 == 0);
        Assert.Equal([0, 0, 255, 255, 0, 0], row.Where((_, column) => column is not (2 or 4 or 6)));
    });

    [Fact]
    public void Objects_follow_the_screens_shape_and_a_condition() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var shells = 3;
        ReferenceValues.Add("Shells", () => shells);
        ReferenceValues.Add("Word", () => "many");
        Written.Template("""
            <object name="safe" rect="center 0 0 9 9">
              <UISafeArea />
              <object name="wide"><UIOrientation orientation="Landscape" /></object>
              <object name="tablet"><UIOrientation orientation="Landscape Tablet" /></object>
              <object name="placed" rect="fill">
                <UIOrientationRect>
                  <rects>
                    <item orientation="Landscape" offsetMin="1" /><item orientation="Portrait" offsetMin="2" />
                    <item orientation="Portrait Phone" offsetMin="3" />
                  </rects>
                </UIOrientationRect>
              </object>
              <object>
                <ObjectMask expression="(A * 2 == 6) + (B == 0) == 2">
                  <arguments><item name="A" reference="Shells" /><item name="B" reference="Word" /></arguments>
                </ObjectMask>
                <object name="masked" />
              </object>
            </object>
            """).Instantiate(host.Find("canvas").Transform);
        host.Step();
        // On the upright screen the most specific entry wins, 3 for "Portrait Phone" over 2 for
        // "Portrait". In the mask 3 * 2 == 6 counts 1 and the word counts as 0, giving another 1,
        // so the sum is 2.
        Assert.Equal(("masked", 3), Seen());
        Assert.Equal(Screen.Size, host.Find("placed").Transform.Parent!.Object.Rect.Size);

        shells++;
        UIRefresh.Invoke();
        host.Resize(1000, 1000);
        // A square counts as landscape but not as a tablet. With 4 shells the sum drops to 1, so
        // the masked object is hidden.
        Assert.Equal(("wide", 1), Seen());
        Assert.Empty(host.Errors);

        (string, float) Seen() =>
            (string.Concat(new[] { "wide", "tablet", "masked" }.Where(name => host.Shown(name))), host.Find("placed").Rect.OffsetMin.X);
    });

    [Fact]
    public void A_point_cloud_keeps_its_distances_fits_a_rectangle_and_ends_where_there_is_no_room()
    {
        var cloud = PointSpaceGenerator.GeneratePoints(null, 40, 2, 1, new FloatRange(1, 2), new ZRandom(5), "map").ToArray();
        // Except removes all points equal to the given one, so doubles would slip through the
        // distance check; this count catches them.
        Assert.Equal(40, cloud.Distinct().Count());
        Assert.All(cloud, point => Assert.InRange(cloud.Except([point]).Min(other => Vector2.Distance(point, other)), 0.999f, 2));

        // An axis is shrunk just when it is too long: x goes from 10 to 4, y keeps its 1. Both are
        // centred on 102, so y runs from 101.5 to 102.5.
        var fitted = PointSpaceGenerator.PutIntoRect([new(0, 0), new(10, 1)], new Rect(100, 100, 4, 4));
        Assert.Equal([new(100, 101.5f), new(104, 102.5f)], fitted);
        var turned = PointSpaceGenerator.AlignToVector([new(-1, 0), new(-1, 0), new(2, 0)], Vector2.UnitY);
        Assert.Equal(0, Vector2.Distance(new Vector2(0, 2), turned.Last()), 0.001);

        Assert.Equal(30, PointSpaceGenerator.GeneratePoints(null, 30, 0, 0, new FloatRange(1), new ZRandom(5)).Count());
    }
}

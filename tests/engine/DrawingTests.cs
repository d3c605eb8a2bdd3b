/*
 * Draws small scenes through a TestHost and checks the sort order, single pixels, texture memory
 * and particles that result. Scenes are written as templates or built by hand. The pixel tests
 * save a picture, decode it to bytes and read it through a local At, while Square makes sprites in
 * which a function picks the filled columns. The texture test drives its own Painter, since it has
 * to control when a decoding ends.
 */
namespace Gemtide.Engine.Tests;

public sealed class DrawingTests
{
    static readonly Color32 Red = new(255, 0, 0), Green = new(0, 255, 0), Black = new(0, 0, 0), White = new(255, 255, 255);

    [Fact]
    public void Renderers_are_sorted_by_layer_then_order_then_tree_and_a_group_or_canvas_counts_as_one()
    {
        using var host = new TestHost();
        // Each name is the object's expected place, and the template lists them out of that order.
        // "doomed" is destroyed with no frame in between, so it must be missing from the draw
        // order at once, just like the inactive "hidden".
        Written.Template("""
            <object>
              <Camera />
              <object name="8"><SpriteRenderer sortingLayer="Tutorial" order="-9" /></object>
              <object><Canvas order="5" /><object name="6"><Image order="9" /></object><object name="7"><Particles /></object></object>
              <object>
                <DrawGroup order="1" />
                <object name="5"><SpriteRenderer order="99" /></object><object name="4"><SpriteRenderer order="-99" /></object>
              </object>
              <object name="2"><SpriteRenderer /></object><object name="3"><SpriteRenderer /></object>
              <object name="1"><SpriteRenderer order="-1" /></object>
              <object name="0"><SpriteRenderer sortingLayer="Background" order="9" /></object>
              <object name="hidden" active="false"><SpriteRenderer /></object><object name="doomed"><SpriteRenderer /></object>
            </object>
            """).Instantiate().Transform.Find("doomed")!.Destroy();

        var entries = new DrawOrder().Build(Camera.Main!).ToArray();

        // The background layer comes first despite its order 9, and the tutorial layer last
        // despite -9. In between, a group counts by its own order: 4 and 5 stay together at 1,
        // although their own orders are -99 and 99. Inside the canvas the tree decides, so 6 comes
        // before 7 despite its order 9.
        Assert.Equal("012345678", string.Concat(entries.Select(entry => entry.Renderer.Name)));
    }

    [Fact]
    public void A_canvas_is_drawn_with_its_masks_partial_fills_and_transparent_groups()
    {
        using var host = new TestHost(width: 100, height: 140);
        Written.Template("""
            <object>
              <Camera background="black" />
              <object>
                <Canvas referenceResolution="100" />
                <object rect="top-left 0 0 20 20"><RectMask /><object rect="fill -500"><Image color="#f00" /></object></object>
                <object rect="fill-bottom 20"><Image color="#0f0" fillAmount="0.5" /></object>
                <object rect="center 0 0 20 20"><CanvasGroup alpha="0.4" /><object><CanvasGroup alpha="0.5" /><Image /></object></object>
                <object rect="top-right 0 0 20 20"><Image color="#fff 7" /></object>
              </object>
            </object>
            """).Instantiate();
        host.Step();

        var bytes = Pixels.Decode(File.ReadAllBytes(host.Picture("plain-areas"))).Bytes;

        // (19, 19) is the last pixel inside the mask and (20, 20) the first one outside. The
        // half-filled bar is 100 wide, so green ends at x = 49. The nested groups multiply their
        // alphas: 0.4 * 0.5 = 0.2, and 255 * 0.2 = 51 on black.
        Assert.Equal(
            [Red, Black, Green, Black, new Color32(51, 51, 51), White],
            [At(19, 19), At(20, 20), At(49, 130), At(50, 130), At(50, 70), At(90, 10)]);

        // Reads four bytes as one colour. Rows run from the top, so the pixel's index is the row
        // times the picture's width of 100, plus x.
        Color32 At(int x, int fromTop) => System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Color32>(bytes)[fromTop * 100 + x];
    }

    [Fact]
    public void Children_of_a_sprite_mask_are_cut_to_its_shape_and_to_that_of_every_mask_above()
    {
        using var host = new TestHost(width: 100, height: 100);
        new SceneObject("camera").Add<Camera>().Background = Color.Black;
        var left = Mask(null, x => x < 50);
        // This sprite sits on the mask's own object and isn't cut by it, so green still shows at x
        // = 50. The masks cut only what hangs below them.
        left.Add<SpriteRenderer>().Sprite = Square(Green, _ => true);
        var middle = Mask(left, x => x >= 30);
        Paint(middle, Red, order: 1);
        Paint(Mask(left, x => x < 10), White, order: 2);
        // Moved down, so that the red picture of order 1 stays visible at the height of 20, while
        // this one covers it at 80.
        Paint(middle, White, order: 3).Transform.LocalPosition = new Vector3(0, -5, 0);

        var bytes = Pixels.Decode(File.ReadAllBytes(host.Picture("sprite-masks"))).Bytes;

        // The middle mask alone would let red through from x = 30 to the right edge. Green at x =
        // 50 shows that the left mask, which ends at 49, cuts it as well.
        Assert.Equal([White, Green, Red, Green, White], [At(9, 20), At(10, 20), At(30, 20), At(50, 20), At(49, 80)]);

        Color32 At(int x, int fromTop) => System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Color32>(bytes)[fromTop * 100 + x];

        SceneObject Mask(SceneObject? parent, Func<int, bool> shape)
        {
            var mask = new SceneObject("mask", parent?.Transform);
            mask.Add<SpriteMask>().Sprite = Square(White, shape);
            return mask;
        }

        SceneObject Paint(SceneObject parent, Color32 color, int order)
        {
            var picture = new SceneObject("picture", parent.Transform).Add<SpriteRenderer>();
            (picture.Sprite, picture.Order) = (Square(color, _ => true), order);
            return picture.Object;
        }
    }

    [Fact]
    public void A_larger_window_is_drawn_at_once_and_gets_sharper_pictures_later()
    {
        using var host = new TestHost(width: 540, height: 960);
        // Holds back the full decoding until the test allows it. That decoding has to run on
        // another thread: on this one, DrawFrame would wait for a signal that is given only after
        // it returns.
        using var isDecoded = new ManualResetEventSlim();
        WeakReference? full = null;
        new SceneObject("camera").Add<Camera>();
        new SceneObject("picture").Add<SpriteRenderer>().Sprite =
            new Sprite("", new Texture(100, 100, Decode), new Rect(0, 0, 1, 1), new Vector2(100));
        var painter = new Painter();
        var small = DrawFrame();

        host.Resize(1080, 1920);
        // The full picture is still held back here, so an equal byte count means that the larger
        // window was drawn with the half-size one.
        Assert.Equal(small, DrawFrame());

        // The full picture is decoded only after the window is small again. It isn't needed then, and must be dropped.
        host.Resize(540, 960);
        DrawFrame();
        isDecoded.Set();
        host.Until(() =>
        {
            GC.Collect();
            // The pattern doesn't match while full is still null, so the loop first waits for the
            // decoding to happen and then for its pixels to be collected.
            return full is { IsAlive: false };
        });

        host.Resize(1080, 1920);
        // Each check draws another frame until the full picture is in use. It replaces the half
        // one, so memory grows by 4 * (10,000 - 2,500) = 30,000 bytes. The event stays set, so
        // this second decoding doesn't wait.
        host.Until(() => DrawFrame() == small + 4 * (100 * 100 - 50 * 50));

        Pixels Decode(bool half)
        {
            if (!half)
                isDecoded.Wait();
            var side = half ? 50 : 100;
            var pixels = new Pixels(side, side, new byte[4 * side * side]);
            // A weak reference lets the test see when the pixels are dropped without keeping them
            // alive itself.
            if (!half)
                full = new WeakReference(pixels);
            return pixels;
        }

        long DrawFrame()
        {
            var bytes = 0L;
            painter.PaintScene();
            Gpu.Use(gpu =>
            {
                gpu.Draw(painter, isFrame: true);
                bytes = gpu.TextureBytes;
            });
            return bytes;
        }
    }

    [Fact]
    public void A_magnet_brings_every_particle_of_a_burst_from_the_world_to_a_counter()
    {
        using var host = new TestHost();
        // A lifetime of 60 seconds keeps the particles from dying of age, so it must be the magnet
        // that ends them.
        var burst = new SceneObject("burst").Add<Particles>();
        (burst.Count, burst.Speed, burst.Lifetime) = (7, new Vector2(1, 2), new Vector2(60));
        host.Pass(0.5f);
        var magnet = Stage.Box(Stage.Canvas(), new Vector2(-400, 800), default).With<ParticleMagnet>();
        (magnet.Enabled, magnet.Particles, magnet.Enabled) = (false, burst, true);
        var misses = new List<float>();
        // Measured at the moment of each arrival: the live particle nearest to the magnet should
        // lie on it. Seven distances near zero stand for seven particles that really got there.
        magnet.Arrived.Add(() => misses.Add(burst.Live.ToArray().Min(each => (each.Position - magnet.Transform.Position.XY).Length())));

        host.Pass(magnet.Seconds + magnet.Spread);

        Assert.Equal(7, misses.Count(miss => miss < 0.001f));
        Assert.False(burst.IsAlive);
    }

    // A sprite as large as the screen, in which only the filled columns have a colour.
    static Sprite Square(Color32 color, Func<int, bool> isFilled)
    {
        var bytes = new byte[100 * 100 * 4];
        // i % 100 is the column: pixel 250 lies in column 50 of row 2. Pixels that are skipped
        // keep their zero bytes and so stay transparent.
        for (var i = 0; i < 100 * 100; i++)
            if (isFilled(i % 100))
                new[] { color.R, color.G, color.B, (byte)255 }.CopyTo(bytes, 4 * i);
        return new Sprite("square", new Texture(new Pixels(100, 100, bytes)), new Rect(0, 0, 1, 1), new Vector2(2000));
    }
}

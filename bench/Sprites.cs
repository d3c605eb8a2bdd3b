/*
 * Times the same picture drawn in two ways: through scene objects, and by a plain loop over an
 * array. Both start from the same random places and move by the same step, so that the work on the
 * screen is alike. Compare gets both ways inside the off-screen callback, and the costs are read
 * in the order of its arguments.
 */
using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Gemtide.Bench;

/// <summary>
/// Measures a frame of 10,000 sprite objects that each move in their own update, compared with a bare SpriteBatch loop. Both times include
/// the graphics driver's work.
/// </summary>
public sealed class Sprites : Figure
{
    const int Count = 10_000;
    const int Side = 8;

    public override IEnumerable<Row> Measure()
    {
        using var host = new TestHost(width: 540, height: 960);
        var camera = new SceneObject("camera").Add<Camera>();
        camera.HalfHeight = Screen.Height / Sprite.UnitsPerWorldUnit / 2;

        // 8 x 8 pixels of 4 bytes make 256 bytes, all 255, so both textures are opaque white.
        var pixels = Enumerable.Repeat(byte.MaxValue, Side * Side * 4).ToArray();
        var sprite = new Sprite(new Engine.Texture(new Pixels(Side, Side, pixels)));
        var places = new Xna.Vector2[Count];
        for (var i = 0; i < Count; i++)
        {
            places[i] = new Xna.Vector2(Chance.Below(Screen.Width), Chance.Below(Screen.Height));
            var renderer = new SceneObject("sprite").Add<Swayer>().Object.Add<SpriteRenderer>();
            renderer.Sprite = sprite;
            // The places are in pixels but objects live in world units, so the camera converts
            // each one.
            renderer.Transform.Position = camera.ScreenToWorld(new Vector2(places[i].X, places[i].Y));
        }

        Cost[] costs = [];
        OffScreen.Run((gpu, device) =>
        {
            var (painter, batch, texture) = (new Painter(), new SpriteBatch(device), new Texture2D(device, Side, Side));
            var (target, probe) = (new RenderTarget2D(device, Screen.Width, Screen.Height), new byte[Screen.Width * Screen.Height * 4]);
            texture.SetData(pixels);
            costs = Compare(() => Finished(DrawObjects), () => Finished(DrawBare));

            void Finished(Action draw)
            {
                device.SetRenderTarget(target);
                draw();
                device.SetRenderTarget(null);
                // Reading the pixels back waits until the frame is really drawn. Without it, the
                // time could end while commands are still queued.
                target.GetData(probe);
            }

            void DrawObjects()
            {
                host.Step();
                painter.PaintScene();
                gpu.Draw(painter);
            }

            void DrawBare()
            {
                device.Clear(Xna.Color.Black);
                batch.Begin();
                for (var i = 0; i < Count; i++)
                {
                    places[i].X += Swayer.Step;
                    batch.Draw(texture, places[i], Xna.Color.White);
                }
                batch.End();
            }
        });
        return [new Row("10,000 moving sprite objects, one frame", "ms", costs[0].Milliseconds,
            "bare SpriteBatch loop", costs[1].Milliseconds, Most: 1.5)];
    }

    sealed class Swayer : Component
    {
        /// <summary>
        /// In pixels: one to the right in even frames, one to the left in odd ones, so the objects
        /// sway around their places.
        /// </summary>
        public static float Step => Time.Frame % 2 == 0 ? 1 : -1;

        protected override void OnUpdate() => Transform.LocalPosition += new Vector3(Step / Sprite.UnitsPerWorldUnit, 0, 0);
    }
}

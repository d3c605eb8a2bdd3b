/*
 * Checks two components that touch scene objects each frame or on a new board: one animates
 * material properties, the other keeps an object's size under a scaled parent.
 */
using Vexo.Play;

namespace Gemtide.Play.Tests;

public sealed class BoardTouchesTests
{
    [Fact]
    public void An_animated_material_is_its_images_own_and_gets_only_the_properties_it_has() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var shared = new Material();
        // The shared material gets _Glint but no _Glow, so both cases of the animation are
        // covered.
        shared.Set("_Glint", 0);
        var image = new SceneObject("symbol").Add<Image>();
        image.Material = shared;
        var animated = image.Object.Add<Symbol_Material_Anim>();

        (animated.Glint, animated.Glow) = (0.5f, 1);
        host.Step();

        // The image reads 0.5 while the shared material still reads 0, so the animation must have
        // written to a material of the image's own.
        Assert.Equal((0.5f, false, 0f), (image.Material.Get("_Glint"), image.Material.Has("_Glow"), shared.Get("_Glint")));
    });

    [Fact]
    public void An_object_of_independent_scale_keeps_its_size_and_is_lowered_only_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var board = new SceneObject("scaled").Transform;
        var anchor = new SceneObject("anchor", board).Transform;
        var kept = new SceneObject("kept", anchor).Add<IndependentScale>();
        (kept._parentTransform, kept.Transform.Position) = (anchor, new Vector3(1, 1, 0));
        game.Step();

        foreach (var scale in (float[])[2, 4])
        {
            board.LocalScale = new Vector3(scale, scale, 1);
            game.SetBoard("..r", "rr.");
            // The height drops from 1 to 0.8 on the first board and must still be 0.8 on the
            // second, while the world scale stays 1 under parents of 2 and 4.
            Assert.Equal((Vector3.One, new Vector3(1, 0.8f, 0)), (kept.Transform.WorldScale, kept.Transform.Position));
        }
    });
}

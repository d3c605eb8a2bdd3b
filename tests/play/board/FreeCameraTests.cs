/*
 * Feeds two made-up touches to Tester.Control and checks that zooming and turning keep the world
 * point between the fingers in place.
 */
using Vexo.Play;
using Zentro;

namespace Gemtide.Play.Tests;

public sealed class FreeCameraTests
{
    [Fact]
    public void Two_fingers_zoom_and_turn_about_the_point_between_them() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var (tester, camera) = (Scene.Find<Tester>()!, Camera.Main!);
        tester.control.controlCamera = camera;
        var centre = new Vector2(300, 500);
        var (size, under) = (camera.HalfHeight, camera.ScreenToWorld(centre));
        List<TouchData> fingers = [new(), new() { beginTime = Time.Now }];

        // The first call sets the starting position, while the second finger still has a begin
        // time. The next one doubles the distance from 200 to 400 pixels and turns the pair by a
        // quarter, hence half the camera height and -90 degrees.
        Spread(new Vector2(100, 0));
        fingers[1].beginTime = null;
        Spread(new Vector2(0, 200));

        Assert.Equal(size / 2, camera.HalfHeight, 0.001);
        Assert.Equal(-90, tester.direction, 0.001);
        Assert.Equal(0, Vector2.Distance(under.XY, camera.ScreenToWorld(centre).XY), 0.001);

        void Spread(Vector2 half)
        {
            foreach (var (finger, place) in fingers.Zip([centre - half, centre + half]))
            {
                var world = tester.control.ScreenToWorldPosition(place);
                (finger.deltaScreenPosition, finger.currentScreenPosition) = (place - finger.currentScreenPosition, place);
                (finger.deltaWorldPosition, finger.currentWorldPosition) = (world - finger.currentWorldPosition, world);
            }

            tester.Control(fingers);
        }
    });
}

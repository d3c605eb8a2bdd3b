/*
 * Checks that triggering a body with a count shows the parts whose layer is at most that count and
 * hides the others.
 */
using ZMatchThree.Core;

namespace Gemtide.Game.Tests.Match3;

public sealed class LayerTriggerTests
{
    [Fact]
    public void Parts_of_a_body_disappear_with_their_layers_and_come_back_when_it_is_used_again()
    {
        using var host = new TestHost();
        var body = new SceneObject("body");
        foreach (var layer in new[] { 1, 2, 3 })
            new SceneObject($"{layer}", body.Transform).Add<SetActiveLayerTrigger>().layer = layer;

        // The count rises again at the end, so parts that are already inactive must still be
        // found.
        foreach (var (count, shown) in new[] { (2, "12"), (1, "1"), (3, "123") })
        {
            LayerTrigger.Trigger(body, count);
            Assert.Equal(shown, string.Concat(body.Transform.Children.Where(part => part.Object.ActiveSelf).Select(part => part.Name)));
        }
    }
}

/*
 * Builds the objects that interface tests need: a canvas, with a camera if there is no main one
 * yet, and boxes below it.
 */
namespace Gemtide.Engine.Tests;

static class Stage
{
    public static UiRect Canvas()
    {
        if (!Camera.Main)
            new SceneObject("camera").Add<Camera>();
        return new SceneObject("canvas").Add<Canvas>().Rect;
    }

    public static UiRect Box(Transform parent, Vector2 position, Vector2 size, Vector2? anchor = null, string name = "box")
    {
        var rect = new SceneObject(name, parent).Rect;
        // One point serves as both anchors, so the box doesn't stretch with its parent.
        rect.Set(anchor ?? new Vector2(0.5f), anchor ?? new Vector2(0.5f), position, size);
        return rect;
    }

    public static T With<T>(this UiRect rect) where T : Component, new() => rect.Object.Add<T>();
}

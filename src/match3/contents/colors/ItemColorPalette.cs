/*
 * Holds the list of real colours that palette numbers point into, and paints scene objects with
 * them through the Repaint extension.
 */
namespace ZMatchThree.Core;

public sealed class ItemColorPalette : LevelContent
{
    public List<Color> colors = [];

    public override Type GetContentBaseType() => typeof(ItemColorPalette);

    /// <summary>
    /// A number outside the list gives white, including the -1 that LevelColorSettings.Convert
    /// returns for an unmapped colour.
    /// </summary>
    public Color Get(int colorID) => colorID >= 0 && colorID < colors.Count ? colors[colorID] : Color.White;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("color", colors);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        colors = [.. reader.ReadCollection<Color>("color")];
    }
}

public static class ItemColorPaletteExtensions
{
    public static void Repaint(this SceneObject target, ItemColorPalette palette, ItemColorInfo colorInfo) =>
        target.Repaint(palette.Get(colorInfo.ID));
}

using Gemtide.Server;
using SkiaSharp;

namespace Gemtide.Pack;

/// <summary>What the build does for the local server: it draws the pictures that are fetched by address, and checks the numbers.</summary>
static class ServerContent
{
    public static byte[] Png(string svgPath)
    {
        var drawing = new Drawing(svgPath, Path.GetFileName(svgPath));
        using var svg = drawing.Load();
        using var bitmap = Drawing.Paint(svg.Picture!, drawing.Width, drawing.Height);
        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }

    public static IEnumerable<Problem> Check(string source) => File.Exists(Path.Combine(source, "server", "game.json"))
        ? NumberCheck.Run(source).Select(mistake => mistake.Split(": ", 2)).Select(part => new Problem(new Place(part[0], 1), part[1]))
        : [];
}

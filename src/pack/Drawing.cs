/*
 * Reads an SVG file's layout data up front and turns its picture into pixels on demand. The
 * constructor takes size, pivot and borders from the root element, and may then swap the bytes to
 * be drawn for those of another file. Load parses these bytes, and Render and Png both go through
 * Paint, which scales a picture to the wanted size. Faulty content ends in a ContentException that
 * carries the place in the file.
 */
using System.Security.Cryptography;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Gemtide.Pack;

/// <summary>An SVG file. Its size, pivot and borders are read from its first element, without drawing it.</summary>
sealed class Drawing
{
    const int LargestSide = 4096;

    /// <summary>
    /// What Load draws. It may come from another file, while size, pivot and borders still come
    /// from this one.
    /// </summary>
    readonly byte[] _svg;
    readonly Place _place;

    public Drawing(string path, string name)
    {
        _svg = File.ReadAllBytes(path);
        Name = name;

        using var xml = XmlReader.Create(new MemoryStream(_svg));
        xml.MoveToContent();
        // Set before the attributes are read, because their error messages use it.
        _place = new Place(path, ((IXmlLineInfo)xml).LineNumber);
        var box = Numbers(xml, "viewBox", "0 0 width height") ?? throw new ContentException("a drawing needs a viewBox", _place);
        (Width, Height) = ((int)MathF.Ceiling(box[2]), (int)MathF.Ceiling(box[3]));
        if (Width is < 1 or > LargestSide || Height is < 1 or > LargestSide)
            throw new ContentException($"a drawing measures 1 to {LargestSide} each way, not {Width} x {Height}", _place);

        // SVG counts y downwards and the pivot counts it upwards: "20,30" in a drawing of 80 x 120
        // becomes (0.25, 0.75). The default is the centre.
        Pivot = Numbers(xml, "data-pivot", "x,y") is { } pivot ? new Vector2(pivot[0] / Width, 1 - pivot[1] / Height) : new Vector2(0.5f);
        Slice = Numbers(xml, "data-slice", "left,top,right,bottom") is { } slice ? new Vector4(slice) : default;
        if (Slice.X + Slice.Z > Width || Slice.Y + Slice.W > Height)
            throw new ContentException($"the borders of data-slice don't fit into {Width} x {Height}", _place);
        Repeats = xml.GetAttribute("data-repeat") == "true";

        // The reader still works on the first file's bytes, so its attributes stay available
        // below.
        if (Another(xml, "data-of", path) is { } other)
            _svg = File.ReadAllBytes(other);
        // Uses this file's viewBox as a window onto the whole picture. If data-of is present too,
        // this replaces its bytes.
        if (Another(xml, "data-part-of", path) is { } whole)
            (IsBeside, _svg) = (true, Cut(whole, xml.GetAttribute("viewBox")!));
        // Made from the final bytes, so two files that refer to the same drawing at the same size
        // share a hash. Pivot and borders don't count.
        Hash = $"{Convert.ToHexString(SHA256.HashData(_svg))} {Width} {Height}";
    }

    public string Name { get; }

    /// <summary>The folder in the drawing's name. Drawings with different sheets never share an atlas page.</summary>
    public string Sheet => Name[..(Name.LastIndexOf('/') + 1)];

    public string Hash { get; }
    public int Width { get; }
    public int Height { get; }
    public Vector2 Pivot { get; }
    public Vector4 Slice { get; }
    public bool Repeats { get; }

    /// <summary>True if the drawing is the left or right part of a wider picture. Only wide windows show such parts.</summary>
    public bool IsBeside { get; }

    /// <summary>
    /// Parses anew on each call, and the caller disposes the result. The constructor reads no
    /// further than the root element, so XML errors behind it only surface here.
    /// </summary>
    public SKSvg Load()
    {
        var svg = new SKSvg();
        try
        {
            return svg.Load(new MemoryStream(_svg)) != null ? svg : throw new ContentException("nothing can be drawn from it", _place);
        }
        catch (XmlException e)
        {
            throw new ContentException(e.Message, _place with { Line = e.LineNumber });
        }
    }

    /// <summary>The picture's pixels as premultiplied RGBA, the top row first.</summary>
    public static byte[] Render(SKPicture picture, int width, int height)
    {
        using var bitmap = Paint(picture, width, height);
        return bitmap.Bytes;
    }

    public static byte[] Png(SKPicture picture, int width, int height)
    {
        using var bitmap = Paint(picture, width, height);
        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }

    /// <summary>
    /// The caller disposes the bitmap.
    /// </summary>
    public static SKBitmap Paint(SKPicture picture, int width, int height)
    {
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        // Each axis has its own scale, so the picture fills the bitmap even if the proportions
        // differ: 200 x 100 drawn into 100 x 100 is scaled by 0.5 and 1.
        canvas.Scale(width / picture.CullRect.Width, height / picture.CullRect.Height);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    string? Another(XmlReader xml, string attribute, string path)
    {
        if (xml.GetAttribute(attribute) is not { } name)
            return null;
        // The name is relative to the folder of this drawing.
        var file = Path.Combine(Path.GetDirectoryName(path)!, name);
        return File.Exists(file) ? file : throw new ContentException($"there is no drawing \"{name}\"", _place);
    }

    /// <summary>
    /// Changes the viewBox only in memory; the file stays as it is.
    /// </summary>
    static byte[] Cut(string whole, string box)
    {
        var drawing = XDocument.Load(whole);
        drawing.Root!.SetAttributeValue("viewBox", box);
        return Encoding.UTF8.GetBytes(drawing.ToString());
    }

    /// <summary>
    /// Returns null if the attribute is missing, but throws if it is malformed. The form serves as
    /// the error text and also sets how many numbers are needed: "x,y" asks for two.
    /// </summary>
    float[]? Numbers(XmlReader xml, string attribute, string form)
    {
        if (xml.GetAttribute(attribute) is not { } text)
            return null;
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        if (words.Length != form.Split(' ', ',').Length || words.Any(word => !float.TryParse(word, out _)))
            throw new ContentException($"{attribute} is written \"{form}\", not \"{text}\"", _place);
        return [.. words.Select(float.Parse)];
    }
}

using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>Pictures that the client fetches from the server. The build makes them from the drawings in content/server/pictures.</summary>
public static class Pictures
{
    internal const string Route = "pictures";

    public static string AddressOf(Uri server, string name) => $"{server}{Route}/{name}.png";

    internal static bool Exists(string contentFolder, string name) =>
        Find(contentFolder, $"{name}.png") is not null || Find(contentFolder, $"{name}.svg") is not null;

    internal static byte[] Read(string contentFolder, string name) =>
        File.ReadAllBytes(Find(contentFolder, $"{name}.png") ?? throw new FileNotFoundException($"There is no picture \"{name}\"."));

    internal static DateTime DrawnAt(string contentFolder, string name) =>
        File.GetLastWriteTimeUtc(Path.Combine(contentFolder, "server", Route, $"{name}.png"));

    internal static async Task ServeAsync(HttpContext http, string contentFolder, string name)
    {
        if (!name.EndsWith(".png") || Find(contentFolder, name) is not { } file)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        http.Response.ContentType = "image/png";
        http.Response.ContentLength = new FileInfo(file).Length;
        if (!HttpMethods.IsHead(http.Request.Method))
            await http.Response.SendFileAsync(file, http.RequestAborted);
    }

    // Looks the name up among the existing files, so that a request can't reach a file outside the pictures' folder.
    static string? Find(string contentFolder, string name)
    {
        var folder = Path.Combine(contentFolder, "server", Route);
        var files = Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories) : [];
        return files.FirstOrDefault(file => Path.GetRelativePath(folder, file).Replace('\\', '/') == name);
    }
}

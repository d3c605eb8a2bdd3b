using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <summary>Serves the client's downloads, called bundles, and no other files.</summary>
sealed class BundleFiles(string folder)
{
    const string Extension = ".pack";
    const string AvatarsPrefix = "edit_profile/avatars/";
    const string TournamentsPrefix = "Chase_Tournament/";

    static readonly DateTime VersionZero = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Writes the list of bundles into the manifest. Flags that the manifest already has for a bundle, such as "isMandatoryBundle", are
    /// kept.
    /// </summary>
    public void ListIn(JsonObject manifest)
    {
        var files = Find();
        var flags = manifest["assetBundleDataList"]!.AsArray().ToDictionary(entry => (string)entry!["bundleName"]!);

        // Bundles in subfolders, other than the tournament's, aren't listed, because the client composes their names itself.
        var listed = files.Where(file => !file.Key.Contains('/') || file.Key.StartsWith(TournamentsPrefix)).OrderBy(file => file.Key);
        manifest["assetBundleDataList"] = Wire.List(listed, file =>
        {
            var entry = flags.GetValueOrDefault(file.Key)?.DeepClone() ?? new JsonObject { ["bundleName"] = file.Key };

            // The version rises whenever the file is packed again, so that clients replace their old copy.
            var version = (int)Math.Clamp((file.Value.LastWriteTimeUtc - VersionZero).TotalSeconds, 1, int.MaxValue);
            entry["packagePath"] = file.Key;
            entry["androidVersion"] = version;
            entry["iosVersion"] = version;
            return entry;
        });
        manifest["totalAvatarsCount"] = Enumerable.Range(1, files.Count).TakeWhile(n => files.ContainsKey(AvatarsPrefix + n)).Count();
    }

    public async Task ServeAsync(HttpContext http, string name)
    {
        var response = http.Response;
        if (!Find().TryGetValue(name, out var file))
        {
            response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        var (first, last) = (0L, file.Length - 1);
        if (http.Request.GetTypedHeaders().Range?.Ranges.ToArray() is [{ From: { } from } range] && from <= last)
        {
            (first, last) = (from, Math.Min(range.To ?? last, last));
            response.StatusCode = StatusCodes.Status206PartialContent;
            response.Headers.ContentRange = $"bytes {first}-{last}/{file.Length}";
        }
        response.ContentType = "application/octet-stream";
        response.ContentLength = last - first + 1;
        response.Headers.AcceptRanges = "bytes";
        if (!HttpMethods.IsHead(http.Request.Method))
            await response.SendFileAsync(file.FullName, first, response.ContentLength, http.RequestAborted);
    }

    Dictionary<string, FileInfo> Find()
    {
        var root = new DirectoryInfo(folder);
        var files = root.Exists ? root.GetFiles($"*{Extension}", SearchOption.AllDirectories) : [];
        return files.ToDictionary(NameOf, StringComparer.OrdinalIgnoreCase);
    }

    string NameOf(FileInfo file) => Path.GetRelativePath(folder, file.FullName)[..^Extension.Length].Replace('\\', '/');
}

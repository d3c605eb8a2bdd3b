/*
 * Holds the numeric results that asset requests report, with a text for each, and translates the
 * file downloader's codes into them. Whatever AnalyzeFileDownloaderStatusCode returns is a code
 * for which GetMessage has a text.
 */
using Pelagon.Web;

namespace Pelagon.Assets;

public static class AssetsRequestStatusCode
{
    public const int Success = 0, UnknownError = 1, ResourceSaveFailed = 100, NoSpaceOnDisk = 101, ResourceLoadFailed = 200;
    public const int BadWebRequest = 400, WebRequestCanceled = 401, AlreadyDownloading = 402, ClientClosedRequest = 499, ServerError = 500;

    /// <summary>
    /// Returns null for a number that isn't listed, such as 2. The constants must stay distinct,
    /// because a repeated case doesn't compile.
    /// </summary>
    public static string? GetMessage(int statusCode) => statusCode switch
    {
        Success => "Loading the resource has loaded successfully.",
        UnknownError => "Unknown assets request error.",
        ResourceSaveFailed => "Unknown error while saving the resource on disk.",
        NoSpaceOnDisk => "Not enough space on disk to save the resource.",
        ResourceLoadFailed => "Unknown error while loading the resource to memory.",
        BadWebRequest => "Invalid web request. Check settings of the resource variant in the config.",
        WebRequestCanceled => "Web request has been cancelled.",
        AlreadyDownloading => "Already downloading the assets resource by another request.",
        ClientClosedRequest => "Client closed the request.",
        ServerError => "Unknown server error.",
        _ => null,
    };

    /// <summary>
    /// Six codes mean the same on both sides and pass unchanged, so 101 stays 101. FileAlreadyExist
    /// becomes 100, and the rest become 1.
    /// </summary>
    public static int AnalyzeFileDownloaderStatusCode(int fileDownloaderStatusCode) => fileDownloaderStatusCode switch
    {
        Success or ResourceSaveFailed or NoSpaceOnDisk or BadWebRequest or WebRequestCanceled or ServerError => fileDownloaderStatusCode,
        FileDownloaderStatusCode.FileAlreadyExist => ResourceSaveFailed,
        _ => UnknownError,
    };
}

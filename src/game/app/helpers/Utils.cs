/*
 * Offers delayed calls, some geometry, and work on files in the game's data folder. The three
 * timing methods follow one pattern: a valid delay hands the callback to Jobs together with the
 * object it depends on and returns the handle, while a delay of 0 calls it at once and returns
 * null. A caller that wants to cancel must therefore expect null. The other methods are
 * independent of these.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Vexo.App;

namespace Vexo;

/// <summary>
/// Small helpers of the game. The library in src/kit has a class Utils too, so outside of the namespace Vexo write <c>Vexo.Utils</c>.
/// </summary>
public static partial class Utils
{
    /// <summary>
    /// Calls <paramref name="callback"/> after the delay in seconds, unless the object is destroyed before. Without a delay, calls it at
    /// once and returns null.
    /// </summary>
    public static JobHandle? GetMethodWithDelay(float delay, EngineObject? obj, Action? callback, [CallerMemberName] string caller = "")
    {
        // Neither fault throws. A null callback is logged and the call below does nothing, while a
        // negative delay is logged and the callback still runs at once. The compiler fills in
        // caller, so the log names the method that made the mistake.
        if (callback == null)
            VexoLog.LogError($"Utils: GetMethodWithDelay failed, 'callback' is NULL!, Function Caller is: {caller}");
        else if (delay > 0)
            return Jobs.After(delay, callback, obj);
        else if (delay < 0)
            VexoLog.LogError($"Utils: GetMethodWithDelay Can't set 'delay' to be a negative number!, Function Caller is: {caller}");

        callback?.Invoke();
        return null;
    }

    /// <summary>
    /// Same as above with the arguments in another order. It passes caller on, as the log would
    /// otherwise name this overload.
    /// </summary>
    public static JobHandle? GetMethodWithDelay(float delay, Action? callback, EngineObject? obj, [CallerMemberName] string caller = "") =>
        GetMethodWithDelay(delay, obj, callback, caller);

    public static JobHandle? InvokeAfter(float delay, EngineObject? killObject, Action? callback, [CallerMemberName] string caller = "")
    {
        if (callback == null)
            VexoLog.LogWarning($"Utils: Warning: 'InvokeAfter' function failed, callback is NULL!, Function Caller is: {caller}");
        else if (delay != 0)
            return Jobs.After(delay, callback, killObject);

        callback?.Invoke();
        return null;
    }

    public static JobHandle? GetRepeatMethodWithDelay(
        float delay, EngineObject? obj, float repeatRate, int repeats, Action? callback, [CallerMemberName] string caller = "")
    {
        // The first match decides. A delay of 0 comes before the check of repeatRate, so it leads
        // to one immediate call without repeats, whatever the rate is.
        var fault = callback == null ? "failed, 'callback' is NULL!"
            : delay == 0 ? null
            : delay < 0 ? "Can't set 'delay' to be a negative number!"
            : repeatRate <= 0 ? "Can't set 'repeatRate' to be a negative number!"
            : null;
        if (fault != null)
            VexoLog.LogError($"Utils: GetRepeatMethodWithDelay {fault}, Function Caller is: {caller}");
        else if (delay > 0)
            return Jobs.Repeat(delay, repeatRate, repeats, callback!, obj);

        // Reached with a delay of 0 and after a fault, so a callback with a bad delay or rate
        // still runs once.
        callback?.Invoke();
        return null;
    }

    /// <summary>
    /// Linear and not clamped: from 0..10 to 0..100, 5 gives 50 and 15 gives 150. The bounds
    /// fromMin and fromMax must differ, or the division by zero gives infinity or NaN.
    /// </summary>
    public static float Map(float value, float fromMin, float fromMax, float toMin, float toMax) =>
        toMin + (value - fromMin) / (fromMax - fromMin) * (toMax - toMin);

    /// <summary>
    /// Degree 0 points along positive X and 90 along positive Y, at the distance radius.
    /// </summary>
    public static Vector3 GetSpreadTargetPosition(float radius, float degree)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degree));
        return new Vector3(cos * radius, sin * radius, 0);
    }

    /// <summary>
    /// Returns points on a Bézier curve from start to end. Its control point lies halfway, at the Y coordinate <paramref name="height"/>.
    /// </summary>
    public static List<Vector3> GetCurve(Vector3 start, Vector3 end, float vertexCount, float height, float yOffset = 0)
    {
        // Computed before yOffset is added, so the offset moves the two ends but not the control
        // point.
        var control = ((start + end) / 2) with { Y = height };
        start.Y += yOffset;
        end.Y += yOffset;
        List<Vector3> points = [];
        // vertexCount is the number of steps, so 4 gives five points, from t = 0 to t = 1. The
        // curve only bends towards the control point: with both ends at Y 0 and a height of 4, its
        // middle lies at Y 2.
        for (var t = 0f; t <= 1; t += 1 / vertexCount)
            points.Add(Vector3.Lerp(Vector3.Lerp(start, control, t), Vector3.Lerp(control, end, t), t));
        return points;
    }

    public static int RandomSign() => Chance.Value < 0.5f ? 1 : -1;

    /// <summary>
    /// The second test needs the type EngineObject, so that this type's own == is used. A plain
    /// reference test couldn't be true here, as null was ruled out before.
    /// </summary>
    public static bool IsNullOrDestroyed([NotNullWhen(false)] object? obj) => obj is null || (obj is EngineObject held && held == null);

    public static bool IsAndroid() => Device.Platform == "Android";

    public static bool IsProduction() => false;

    /// <summary>
    /// Finds the first file whose path contains <paramref name="fileName"/>. Looks in the directory first, then in its subdirectories.
    /// Returns an empty text if there is no such file.
    /// </summary>
    public static string FindFilePath(string directory, string fileName, bool getFullFilePath)
    {
        try
        {
            // With getFullFilePath false, a file "logo.png" is returned as "logo".
            if (Directory.EnumerateFiles(directory).FirstOrDefault(path => path.Contains(fileName)) is { } found)
                return getFullFilePath ? found : Path.GetFileNameWithoutExtension(found);
            // The query is lazy, so no further subdirectories are searched after the first hit.
            // Each level catches its own errors and returns an empty text, so one unreadable
            // subdirectory doesn't end the search in its neighbours.
            return Directory.EnumerateDirectories(directory)
                .Select(below => FindFilePath(below, fileName, getFullFilePath: true))
                .FirstOrDefault(path => path.Length > 0, "");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            VexoLog.LogError($"Utils: Couldn't find file named {fileName} in target directory of {directory}, ex -> {exception}");
            return "";
        }
    }

    /// <summary>
    /// Removes the index file first and the folder second, so an error on the index leaves the
    /// folder in place. If either is already gone, that is only noted in the log, and the method
    /// can be called repeatedly.
    /// </summary>
    public static void DeleteCachedAssetBundlesFolder()
    {
        var index = new FileInfo(Path.Combine(Folders.Data, "AssetsData.json"));
        var folder = new DirectoryInfo(Path.Combine(Folders.Data, "Assets"));
        try
        {
            if (index.Exists)
            {
                index.Delete();
                Log.Info("Utils: Deleted successfully assets json file");
            }
            else
            {
                Log.Info("Utils: Couldn't find assets json file, must have been already deleted.");
            }

            if (folder.Exists)
            {
                // Without recursive the deletion would throw for a folder that still has content.
                folder.Delete(recursive: true);
                Log.Info($"Utils: Successfully deleted asset folders from path -> {folder.FullName}");
            }
            else
            {
                Log.Info("Utils: Couldn't find asset folders file, they must have been already deleted.");
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            VexoLog.LogError($"Utils: Failed deleting assets folder or file {exception}");
        }
    }
}

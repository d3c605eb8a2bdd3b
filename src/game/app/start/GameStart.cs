namespace Vexo.App;

public static class GameStart
{
    /// <summary>The host's one call. The address is a task, since a server that starts beside the window is not listening yet.</summary>
    public static void Run(Task<Uri> server)
    {
        ConfigurationProvider.ContentHost = server;
        OnLaunchAttribute.PreLaunch();
        Resources.Load<SceneObject>("Scene")!.Instantiate(null);
        OnLaunchAttribute.Launch();
    }
}

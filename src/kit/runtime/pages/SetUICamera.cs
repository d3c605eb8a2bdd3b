namespace Zentro;

/// <summary>Makes its object's canvas use the camera that currently shows the interface.</summary>
public sealed class SetUICamera : Behaviour
{
    public static event Action? OnCameraSetupEvent;

    public static Camera? DefaultCamera { get; private set; }
    public static Camera? CurrentCamera { get; private set; }

    static IEnumerable<Canvas> Canvases => GetAll<SetUICamera>().Select(marker => marker.Object.GetOrAdd<Canvas>());

    public static void Set(Camera? camera)
    {
        CurrentCamera = camera;
        var serving = camera ? camera : DefaultCamera;
        foreach (var canvas in Canvases)
            canvas.Camera = serving;
        if (DefaultCamera)
            DefaultCamera.Object.SetActive(serving == DefaultCamera);
        OnCameraSetupEvent?.Invoke();
    }

    public static void SetDefault(Camera? camera)
    {
        DefaultCamera = camera;
        Set(CurrentCamera);
    }

    public static void Remove(Camera? camera)
    {
        if (camera is null)
            return;

        foreach (var canvas in Canvases.Where(canvas => canvas.Camera == camera))
            canvas.Camera = DefaultCamera;
        if (DefaultCamera)
            DefaultCamera.Object.SetActive(Canvases.Any(canvas => canvas.Camera == DefaultCamera));
    }

    public override void OnRegister()
    {
        if (CurrentCamera)
            Set(CurrentCamera);
    }

    [OnLaunch(-99)]
    static void OnLaunch()
    {
        if (DefaultCamera)
            return;
        DefaultCamera = AssetManager.Create<Camera>("DefaultUICamera");
        Set(DefaultCamera);
    }
}

public sealed class UIDefaultCamera : BaseBehaviour
{
    protected override void OnCreated() => SetUICamera.SetDefault(Object.Get<Camera>());
}

using Gemtide.Engine;

Window.Run(Device.AppName, () => new SceneObject("Camera").Add<Camera>());

namespace Zentro;

/// <summary>Loads screens that few players ever see. They aren't part of the scene, so that they don't slow down the launch.</summary>
public static class LateScreens
{
    public static SceneObject Load(string template)
    {
        var screens = Resources.Load<SceneObject>(template)!.Instantiate(null);
        screens.GetAllInChildren<ObjectTag>().ForEach(tag => tag.Add());
        Behaviour.RegisterTogether(screens.GetAllInChildren<IBehaviour>());
        screens.GetAllInChildren<UIPanel>().ForEach(Page.Link);
        return screens;
    }

    public static void Unload(SceneObject screens)
    {
        // Normally OnDestroyed removes tags and behaviours. They are removed here, because objects that were never active get no
        // OnDestroyed call.
        screens.SetActive(false);
        screens.GetAllInChildren<ObjectTag>().ForEach(tag => tag.Remove());
        screens.GetAllInChildren<Behaviour>().ForEach(behaviour => behaviour.Kill());
        screens.Destroy();
    }
}

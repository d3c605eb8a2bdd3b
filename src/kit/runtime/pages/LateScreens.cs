namespace Zentro;

/// <summary>Screens that few players ever see, so the launch must not pay for them. They join and leave the registries at will.</summary>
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
        // What was never active would be destroyed without a word.
        screens.SetActive(false);
        screens.GetAllInChildren<ObjectTag>().ForEach(tag => tag.Remove());
        screens.GetAllInChildren<Behaviour>().ForEach(behaviour => behaviour.Kill());
        screens.Destroy();
    }
}

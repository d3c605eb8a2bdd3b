namespace Zentro;

/// <summary>The visible body of an item in a game world (<see cref="Space"/>).</summary>
public class SpaceObject : ContextedBehaviour
{
    public SpacePhysicalItemBase? item { get; set; }

    public virtual void Destroying()
    {
    }

    public void SetColorBlind(bool enabled)
    {
        foreach (var child in Transform.AllChild(deep: true).Where(child => child.Object.Tag == "ColorBlind"))
            child.Object.SetActive(enabled);
    }
}

public interface IBody
{
    Type BodyType { get; }
    string bodyName { get; set; }
}

public interface IOnSetBodyHandler
{
    void OnSetBody(GameEntity entity);
}

namespace Zentro;

/// <summary>Pauses or resumes a game world (<see cref="Space"/>) when the page with this extension is shown.</summary>
public sealed class SpacePausePageExtension : PageExtension
{
    public string? spaceType;
    public bool pause;

    public override void OnShow()
    {
        if (string.IsNullOrEmpty(spaceType) || Space.First(Types.Named(spaceType)) is not { } space)
            return;

        if (pause)
            space.Pause();
        else
            space.Unpause();
    }

    public override void Serialize(Writer writer)
    {
        writer.Write("spaceType", spaceType);
        writer.Write("pause", pause);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("spaceType", ref spaceType);
        reader.Read("pause", ref pause);
    }
}

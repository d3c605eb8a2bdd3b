/*
 * Hands its volume to SoundController as the factor for music when the page is shown, where it
 * stays in force until the next assignment.
 */
namespace Zentro;

public sealed class MusicPageExtension : PageExtension
{
    public string? clip;
    public float volume = 1;

    public override void OnShow() => SoundController.MusicVolumeMultiplier = volume;

    public override void Serialize(Writer writer)
    {
        writer.Write("clip", clip);
        writer.Write("volume", volume);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("clip", ref clip);
        reader.Read("volume", ref volume);
    }
}

using Vexo.App;

namespace Vexo.UI;

/// <summary>Lets animation clips of its object play sounds. The id is that of the sound catalogue.</summary>
public sealed class ClipSounds : Component
{
    public void PlaySound(string id) => SoundManager.PlaySound(id);
}

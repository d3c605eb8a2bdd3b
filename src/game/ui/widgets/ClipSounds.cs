using Vexo.App;

namespace Vexo.UI;

/// <summary>Lets the animation clips of its object play sounds from the sound catalogue.</summary>
public sealed class ClipSounds : Component
{
    public void PlaySound(string id) => SoundManager.PlaySound(id);
}

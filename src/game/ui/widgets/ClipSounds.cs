using Vexo.App;

namespace Vexo.UI;

/// <summary>Lets the clips of its object play sounds, by their names in the catalogue.</summary>
public sealed class ClipSounds : Component
{
    public void PlaySound(string id) => SoundManager.PlaySound(id);
}

using Vexo.App;

namespace Feature.Location;

public sealed class AutoAttackController : AutoSelectionControllerBase
{
    public void SetLocation(Location location) => CreateAutoSelection(() => AutoAttack(location));

    void AutoAttack(Location location)
    {
        var standing = location.GetStructureButtons().Where(structure => structure.StructureLevel >= 1).ToArray();
        if (standing.Length == 0)
        {
            VexoLog.LogError($"{nameof(AutoAttackController)} - There is no structure to attack.");
            return;
        }

        standing[Chance.Below(standing.Length)].InvokeClick();

        // The click has switched automatic play off, because the attack view took it for a click by the player.
        ToggleAutoActive(true);
    }
}

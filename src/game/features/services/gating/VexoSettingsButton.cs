using Vexo.App;

namespace Vexo.UI;

/// <summary>A menu button that opens a feature. It is locked until the player reaches the island that unlocks the feature.</summary>
public class VexoSettingsButton : VexoButton
{
    Label _buttonNameText = null!;
    SceneObject _lockObject = null!;
    Label _levelText = null!;

    public void SetButtonName(string name) => _buttonNameText.Text = name;

    public void SetLock(int level)
    {
        ToggleButtonInteraction(false);
        _lockObject.SetActive(true);
        _levelText.Text = $"{"Unlock at Island".ColorHex("89321c")} {level.ToString().ColorHex("E3A36D")}";
    }

    public void SetUnlock()
    {
        ToggleButtonInteraction(true);
        _lockObject.SetActive(false);
    }
}

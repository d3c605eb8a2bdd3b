using Vexo.UI;

namespace Feature.Games;

/// <summary>A chest that opens over the popup of a mini game. It is destroyed when the player closes it.</summary>
public sealed class TreasureChest : Component
{
    ChestObject _chestObject = null!;
    Animator _chestAnimator = null!;

    /// <summary>Creates a copy of this chest over <paramref name="page"/> and opens it. Call this on the template.</summary>
    public void OpenOver(Component page, ChestObject.ChestData data, Action onClosed) =>
        this.Instantiate(page.Transform).Open(data, onClosed);

    void Open(ChestObject.ChestData data, Action onClosed)
    {
        _chestAnimator.SetTrigger("Start");
        _chestObject.InitChestPopup(data, _chestAnimator);
        _chestObject.SetOnClosePopupCallback(() =>
        {
            _chestAnimator.SetTrigger("End");
            Jobs.After(_chestAnimator.ClipLength("ChestOpeningExperience_Outro"), Object.Destroy, Object);
            onClosed();
        });
    }
}

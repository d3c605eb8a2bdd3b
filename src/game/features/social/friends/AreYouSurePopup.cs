using Vexo.App;
using Vexo.UI;

namespace Feature.FriendsAndPerk;

/// <summary>A question with the answers yes and no. It is a part of the friends popup and not a popup of its own.</summary>
public sealed class AreYouSurePopup : Component
{
    Animator _animator = null!;
    VexoButton _yesButton = null!;
    VexoButton _noButton = null!;
    Label _popupText = null!;
    Action? _acceptCallback;

    public AreYouSurePopup WithAcceptCallback(Action callback) => this.With(() => _acceptCallback = callback);

    public void InitPopup(string text)
    {
        _popupText.Text = text;
        _yesButton.AddListener(OnAcceptPopup, resetButton: true);
        _noButton.AddListener(ClosePopup, resetButton: true);
        Object.SetActive(true);
        _animator.SetTrigger("Start");
    }

    void OnAcceptPopup()
    {
        _acceptCallback?.Invoke();
        ClosePopup();
    }

    void ClosePopup()
    {
        _acceptCallback = null;
        _animator.SetTrigger("End");
        Jobs.After(_animator.ClipLength("GenericPopup_ScaleAndRotate_Outro"), () => Object.SetActive(false), this);
    }
}

using Vexo;
using Vexo.App;
using Vexo.Assets;

namespace Feature.Tumbo;

public enum LightState { Light, Honker, Key }

/// <summary>One light of the ring. It shows a friend, the key, or a horn in place of a friend at whom the ring has stopped.</summary>
public sealed class LightContainer : Component
{
    Animator _lightAnimator = null!;
    Animator _faceAnimator = null!;
    SceneObject _glow = null!;
    Image _playerAvatarImage = null!;
    LightState _lightState;
    long? _shownFriend;

    public void InitLight(FriendData friend)
    {
        if (_shownFriend != friend.guid)
            _playerAvatarImage.ShowPlayer(friend);
        _shownFriend = friend.guid;
        if (friend.isKey)
            Become(LightState.Key, "Key");
        else if (friend.isClicked)
            Become(LightState.Honker, "PreHonker");
        else
            Become(LightState.Light, "ResetUI");
    }

    public void LightOn()
    {
        _glow.SetActive(true);
        _lightAnimator.SetTrigger("LightOn");
    }

    public void LightOff()
    {
        _glow.SetActive(false);
        _lightAnimator.SetTrigger("LightReset");
    }

    public void LightStop(Action callback)
    {
        _lightAnimator.SetTrigger("LightStop");
        Jobs.After(_lightAnimator.GetAnimationDuration("TumboLight_LightStopped"), callback, Object);
    }

    /// <summary>Shows what happens when the ring stops here: a friend becomes a horn, a horn blows, the key turns.</summary>
    public void SetHonker()
    {
        switch (_lightState)
        {
            case LightState.Light:
                SoundManager.PlaySound("TumboLightsStopFriend");
                Become(LightState.Honker, "Honker");
                break;
            case LightState.Honker:
                SoundManager.PlaySound("TumboHornBlows");
                _faceAnimator.SetTrigger("Blow");
                break;
            default:
                SoundManager.PlaySound("TumboGetKey");
                SoundManager.PlaySound("TumboChestUnlockKey");
                _faceAnimator.SetTrigger("Unlock");
                break;
        }
    }

    void Become(LightState state, string trigger)
    {
        if (_lightState != state)
            _faceAnimator.SetTrigger(trigger);
        _lightState = state;
    }
}

using Vexo.App;

namespace Feature.Tumbo;

/// <summary>The ring: one light after the other is lit, until the player stops it.</summary>
public sealed class CircularLightsUI : Component
{
    List<LightContainer> _lights = [];
    int _currentIndex;
    bool _isLooping;
    float _secondsPerLight;
    float _litFor;

    /// <summary>Also after every stop: a light is marked before the server has counted it.</summary>
    public void InitCircularLight(TumboData data)
    {
        foreach (var (light, friend) in _lights.Zip(data.friendsData))
            light.InitLight(friend);
    }

    public void UpdateSpeed(TumboData data)
    {
        var defaultSpeed = GameManager.GetTumboSettingsDesign().defaultSpinSpeed;
        _secondsPerLight = (defaultSpeed > 0 ? defaultSpeed : 0.1f) / data.GetSpeed();
        VexoLog.Log($"CircularLightsUI - Tumbo speed set to {data.GetSpeed()}");
    }

    /// <summary>From the light on which it last stopped.</summary>
    public void StartTurning()
    {
        (_litFor, _isLooping) = (0, true);
        LightUp(_currentIndex);
    }

    /// <summary>Gives the light that was hit, and calls back when that has come to rest.</summary>
    public int StopLooping(Action callback)
    {
        _isLooping = false;
        _lights[_currentIndex].LightStop(callback);
        _lights[_currentIndex].SetHonker();
        return _currentIndex;
    }

    // After the frame's input, so that a click hits the light that the player saw. A slow frame never skips one.
    protected override void OnLateUpdate()
    {
        if (!_isLooping || (_litFor += Time.UnscaledDelta) < _secondsPerLight)
            return;

        _litFor %= _secondsPerLight;
        _lights[_currentIndex].LightOff();
        LightUp((_currentIndex + 1) % _lights.Count);
    }

    void LightUp(int index)
    {
        _lights[_currentIndex = index].LightOn();
        SoundManager.PlaySound("TumboLightSound");
    }
}

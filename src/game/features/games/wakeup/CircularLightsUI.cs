using Vexo.App;

namespace Feature.Tumbo;

/// <summary>The ring of lights. They light up one after the other until the player stops them.</summary>
public sealed class CircularLightsUI : Component
{
    List<LightContainer> _lights = [];
    int _currentIndex;
    bool _isLooping;
    float _secondsPerLight;
    float _litFor;

    /// <summary>
    /// Sets the lights to the server's data. Call this after every stop too, because <see cref="StopLooping"/> has already changed one
    /// light without waiting for the server's answer.
    /// </summary>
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

    /// <summary>Starts with the light on which the ring last stopped.</summary>
    public void StartTurning()
    {
        (_litFor, _isLooping) = (0, true);
        LightUp(_currentIndex);
    }

    /// <summary>
    /// Stops the lights and returns the index of the light that is lit. The callback is called when this light's animation has ended.
    /// </summary>
    public int StopLooping(Action callback)
    {
        _isLooping = false;
        _lights[_currentIndex].LightStop(callback);
        _lights[_currentIndex].SetHonker();
        return _currentIndex;
    }

    // This runs after the frame's input, so that a click stops the light that the player has seen. The ring moves on by at most one light
    // in a frame, so that no light is skipped.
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

using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>The methods that the animation clips of an effect can call.</summary>
public sealed class AnimationEvent : BaseBehaviour
{
    public Signal[] emit = [];

    public void EmitAnimationEvent(int index) => emit.ElementAtOrDefault(index)?.Invoke();

    public void Vibrate(float power) => LevelContent.VibrateWithPower(power);
}

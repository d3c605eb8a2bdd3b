using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>What the events of an effect's clips can call.</summary>
public sealed class AnimationEvent : BaseBehaviour
{
    public Signal[] emit = [];

    public void EmitAnimationEvent(int index) => emit.ElementAtOrDefault(index)?.Invoke();

    public void Vibrate(float power) => LevelContent.VibrateWithPower(power);
}

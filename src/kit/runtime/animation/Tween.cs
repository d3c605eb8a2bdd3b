using System.Collections;

// This class has a namespace of its own, because the engine has a Tween too.
namespace Zentro.Tweening;

/// <summary>Moves a value between 0 and 1 at a constant speed, given as change per second.</summary>
public sealed class Tween(Action<float> update, float speed)
{
    const float NeverPlaced = -1;

    CoroutineCore.Routine? process;
    float currentTime = NeverPlaced;
    float targetTime = NeverPlaced;

    public float GetTime() => currentTime;

    public void GoToStart() => GoTo(0);

    public void GoToEnd() => GoTo(1);

    /// <summary>If the tween has no value yet, it starts at 1 to go to 0, and at 0 to go to 1.</summary>
    public void GoTo(float time)
    {
        if (currentTime == NeverPlaced)
            currentTime = 1 - time;
        targetTime = time;
        Start();
    }

    public void Start()
    {
        if (process is not { isComplete: false })
            process = Moving().Run();
    }

    public void SetTime(float time) => update(currentTime = targetTime = time.Clamp01());

    public void Break()
    {
        currentTime = targetTime = NeverPlaced;
        process?.Destroy();
    }

    IEnumerator Moving()
    {
        while (currentTime != targetTime)
        {
            var step = speed * Time.Delta;
            update(currentTime = Math.Clamp(targetTime, currentTime - step, currentTime + step));
            yield return null;
        }
    }
}

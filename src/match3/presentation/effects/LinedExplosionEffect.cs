namespace Zentro.Effects;

/// <summary>
/// Holds the waves of a rocket's blast, one for each line. The first is <see cref="rightWave"/>, which points to the right; the others are
/// copies of it.
/// </summary>
public sealed class LinedExplosionEffect : BaseBehaviour
{
    public ContentAnimator? rightWave;

    /// <summary>The number of waves to create in advance, together with the effect's body.</summary>
    public int readyWaves;

    readonly List<ContentAnimator> waves = [];

    public ContentAnimator GetWave(int index)
    {
        if (waves.Count == 0)
            waves.Add(rightWave!);
        while (waves.Count <= index)
            waves.Add(rightWave!.Instantiate(rightWave!.Transform.Parent));

        var wave = waves[Math.Max(0, index)];
        wave.Transform.Reset();
        wave.Object.SetActive(false);
        return wave;
    }

    public void Clear() => waves.ForEach(wave => wave.Object.SetActive(false));

    protected override void OnCreated()
    {
        if (rightWave is not null)
            GetWave(readyWaves - 1);
    }
}

using System.Collections;
using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>
/// Moves a wave along each line of a rocket's blast, as fast as the cells are hit. The wave's child object "Head" stays at the front of the
/// wave.
/// </summary>
public sealed class LinedExplosionLogicProvider : IEffectLogicProvider
{
    // The shortest time, in seconds, in which a wave moves from one cell to the next.
    const float LeastRingTime = 1 / 50f;

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<LinedExplosionEffect>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        var explosion = effect.body.Get<LinedExplosionEffect>()!;
        if (explosion.rightWave is null || callbacks.Find<Callback>() is not { lines: var lines })
            yield break;

        explosion.Clear();
        while (lines.Count == 0 || context.GetArgument<Field>()!.referee.IsAnswerMissing)
            yield return null;

        // Waits for the next frame. By then the effect has its direction, which is set only after the effect was added.
        var frame = Time.Frame;
        while (Time.Frame == frame)
            yield return null;

        var longest = context.GetArgument<Level>()!.height;
        var sweeps = new IEnumerator[lines.Count];
        foreach (var (i, line) in lines.Index())
        {
            var wave = explosion.GetWave(i);
            wave.Transform.LocalPosition = (line.offset.ToVector2() * Slot.Offset).Rotate(-effect.direction).XYZ;
            wave.Transform.LocalAngle = line.side.ToAngle() - effect.direction;
            wave.Transform.LocalScale = new Vector3(line.side.IsSlanted() ? MathF.Sqrt(2) : 1, 1, 1);
            sweeps[i] = Animate(wave, Math.Clamp(line.size, 1, longest));
        }

        yield return sweeps.Parallel();
        explosion.Clear();
    }

    static IEnumerator Animate(ContentAnimator wave, int size)
    {
        if (wave.Get<SlotRenderer>() is not { } strip)
            yield break;

        wave.Object.SetActive(true);
        wave.Play("Awake");
        var cells = new int2[size + 1];
        for (var x = 0; x <= size; x++)
            cells[x] = new int2(x, 0);
        strip.RebuildImmediate(cells);
        var material = strip.InstanceMaterial;
        var length = 1 / MathF.Max(material.Scale.X, 0.01f);
        var head = wave.Transform.Find("Head");
        var start = Time.UnscaledNow;
        for (var front = 0f; front < length + size; front = CellsAfter((float)(Time.UnscaledNow - start)))
        {
            material.Offset = material.Offset with { X = 1 - front / length };
            head?.LocalPosition = new Vector3(front * Slot.Offset, 0, 0);
            yield return null;
        }

        strip.Clear();
        material.Offset = material.Offset with { X = -100 };
        yield return wave.WaitPlaying();
    }

    static float CellsAfter(float seconds)
    {
        var cells = 0;
        var ringTime = LinedBombHit.FirstRingTime;
        for (; seconds > ringTime; ringTime = MathF.Max(ringTime / 2, LeastRingTime))
        {
            seconds -= ringTime;
            cells++;
        }

        // In the first cell the wave speeds up gradually, so that it doesn't start with a jerk.
        var share = seconds / ringTime;
        return cells + (cells == 0 ? share * share : share);
    }

    /// <summary>
    /// One line of the blast: its direction, how many cells it is shifted to the left as seen in that direction, and its length in cells.
    /// </summary>
    public sealed class LineInfo(Side side, int offset)
    {
        public readonly Side side = side;
        public readonly int2 offset = side.Rotate(2).ToInt2() * offset;
        public int size;

        public bool Equal(Side side, int offset) => this.side == side && this.offset == side.Rotate(2).ToInt2() * offset;
    }

    public sealed record Callback(List<LineInfo> lines) : IEffectCallback;
}

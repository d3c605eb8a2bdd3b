using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>
/// One jump to a cell with the best rating. If the content of that cell is destroyed during the flight, the jump chooses another cell.
/// </summary>
sealed class Leap(Field board, ZRandom random)
{
    const float Accuracy = 0.7f;

    readonly JumpingBomb.SlotRating _rating = JumpingBomb.SlotRating.CreateOrFind(board.fieldContext);
    SlotContent? _prey;

    public Slot? target { get; private set; }

    /// <summary>The colour of the first chip. If it has none, that of the second chip, or else a random colour of the level.</summary>
    public static ItemColorInfo ColorOf(Chip first, Chip second) =>
        first is IColored ? first.colorInfo
        : second is IColored ? second.colorInfo
        : ItemColorInfo.ByID(first.context.GetArgument<LevelColorSettings>()!.GetRandomColorID(first.random));

    /// <returns>A routine that waits for the end of the flight; null if the flight can't be shown.</returns>
    public IEnumerator? Start(string? effectName, Vector2 from, ItemColorInfo color, ExplosionParameters push, Action? onLanding = null)
    {
        Aim();
        var flight = new FlyEffectLogicProvider.Callback(null, Accuracy, Land, Goal);
        if (Effect.Emit(board, effectName, from, flight, new RepaintEffectLogicProvider.Callback(color)) is not { } effect)
        {
            Land();
            return null;
        }

        board.Explode(from, push);
        return new WaitWhile(effect.IsAlive);

        void Land()
        {
            _rating.SetBusy(target, false);
            onLanding?.Invoke();
        }
    }

    public void Strike()
    {
        if (target is null)
            return;

        board.Highlight([target], target);
        target.HitAndScore(new HitContext(board.fieldContext, target, HitReason.BombExplosion));
    }

    void Aim()
    {
        _rating.Refresh();
        _rating.SetBusy(target, false);
        target = _rating.GetTopRated().GetRandom(random);
        _rating.SetBusy(target, true);
        _prey = target?.GetCurrentContent();
    }

    Vector2 Goal()
    {
        if (_prey is { isKilled: true } or { destroying: true })
            Aim();
        return target?.position ?? Vector2.Zero;
    }
}

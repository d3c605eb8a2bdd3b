using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Shows a move: a hand glides between its two cells until the player has made any move.</summary>
public sealed class HelperHand : ContextedBehaviour, IReserved
{
    public void Rollout()
    {
    }

    public void Animate(MatchThreeGameplay.Move move, Field field) => Animation(move, field).Run(field.coroutine);

    public IEnumerator Animation(MatchThreeGameplay.Move move, Field field)
    {
        var gameplay = field.gameplay;
        var nextTurn = false;
        gameplay.onNextTurn += OnNextTurn;
        try
        {
            if (!field.slots.all.TryGetValue(move.A, out var from) || !field.slots.all.TryGetValue(move.B, out var to))
                yield break;

            // If only one of the two chips belongs to the match, the hand starts at the other chip.
            if (from.GetAllContent().Any(move.solution.contents.Contains))
                (from, to) = (to, from);

            var animator = this.Get<ContentAnimator>();
            var sampler = this.Get<AnimationSampler>();
            var speed = sampler is { Length: > 0 } ? 1 / sampler.Length : 1;
            animator?.Play("Show");
            for (var t = 0f; !nextTurn; t = (t + field.time.Delta * speed / 2) % 2)
            {
                Transform.LocalPosition = Vector2.Lerp(from.position, to.position, EasingFunctions.InOutCubic(1 - Math.Abs(t - 1))).XYZ;
                sampler?.Time = t / 2;
                yield return null;
            }

            yield return animator?.PlayAndWait("Hide");
        }
        finally
        {
            gameplay.onNextTurn -= OnNextTurn;
            Kill();
        }

        void OnNextTurn() => nextTurn = true;
    }
}

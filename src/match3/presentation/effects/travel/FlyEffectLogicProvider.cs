/*
 * Flies an effect to a target in two phases. Logic calls Flight.Approach in each frame until the
 * effect is within the callback's accuracy, and pulls the target's position anew from time to
 * time; then the target is fixed, and Flight.Land brings the effect onto it. Flight keeps
 * velocity, angle and turning between frames and writes position, size and direction to the
 * effect. On landing, onComplete is called before the hit sound and clip.
 */
using System.Collections;
using Zentro.Effects;

namespace ZMatchThree.Core;

/// <summary>
/// Lets the effect take off in a random direction, fly a curve and land on a target, which may move until the landing begins.
/// </summary>
public sealed class FlyEffectLogicProvider : IEffectLogicProvider
{
    const float TargetRefresh = 0.2f;

    public bool IsSuitable(EffectBody effectBody) => effectBody.Get<FlyEffectInfo>() is not null;

    public IEnumerator Logic(LiveContext context, IEffectCallback[] callbacks, Effect effect)
    {
        if (callbacks.Find<Callback>() is not { } callback)
            yield break;

        callback.setupBody?.Invoke(effect.body!);
        var flight = new Flight(effect, effect.body.Get<FlyEffectInfo>()!);
        var refresh = new DelayedAccess(TargetRefresh);
        var target = callback.pullTarget();
        while (Vector2.Distance(effect.position, target) > callback.accuracy)
        {
            if (refresh.GetAccess())
                target = callback.pullTarget();
            flight.Approach(target);
            yield return null;
        }

        // Has to be read before the first Land call, because Land reduces the speed and measures
        // the loss against this value.
        var landingSpeed = flight.Speed;
        // Compares squares, so the effect counts as landed when it is closer than 0.00001.
        while (Vector2.DistanceSquared(effect.position, target) >= 1e-10f)
        {
            flight.Land(target, landingSpeed);
            yield return null;
        }

        callback.onComplete?.Invoke();
        effect.body.Get<ContentSound>()?.Play("Hit");
        yield return effect.body.Get<ContentAnimator>()?.PlayAndWait("Hit");
    }

    public sealed record Callback(Action<SpaceObject>? setupBody, float accuracy, Action? onComplete, Func<Vector2> pullTarget)
        : IEffectCallback;

    sealed class Flight
    {
        /// <summary>
        /// In degrees. If the target lies further off the heading than this, the effect flies an
        /// arc; otherwise it steers straight at the target.
        /// </summary>
        const float HomingAngle = 45;
        const float LandingTurnRate = 700;

        readonly Effect effect;
        readonly FlyEffectInfo info;
        Vector2 velocity;
        float angle;
        /// <summary>
        /// Degrees per second. It grows by 90 per second while the effect is off course, for
        /// example from 180 to 225 in half a second, and isn't reset afterwards.
        /// </summary>
        float angularSpeed = 180;
        float angularDirection;
        float _turning;

        public Flight(Effect effect, FlyEffectInfo info)
        {
            this.effect = effect;
            this.info = info;
            angle = effect.random.Range(0f, 360f);
            angularDirection = effect.random.Sign();
            velocity = new Vector2(info.speed.min, 0).Rotate(angle);
        }

        public float Speed => velocity.Length();

        float Delta => effect.time.Delta;

        public void Approach(Vector2 target)
        {
            var way = target - effect.position;
            var offCourse = MathF.Abs(TurnTo(way)) > HomingAngle;
            if (offCourse)
            {
                angularSpeed += 90 * Delta;
                angle += angularSpeed * angularDirection * Delta;
                // Brakes, but Clamp keeps the speed within the info's range. Less speed and a
                // faster turn make the arc tighter, so the effect doesn't circle a near target for
                // ever.
                velocity = new Vector2(info.speed.Clamp(Speed - info.acceleration * Delta), 0).Rotate(angle);
            }
            else
            {
                // Not used while on course; it chooses the side for the next arc.
                angularDirection = effect.random.Sign();
                // Changes direction and speed in one step, so here the angle follows from the
                // velocity, while in an arc the velocity follows from the angle.
                velocity = velocity.MoveTowards(Vector2.Normalize(way) * info.speed.max, info.acceleration * Delta);
                angle = velocity.Angle();
            }

            Show(effect.position + velocity * Delta, offCourse ? 1 : 0);
        }

        /// <summary>
        /// The last part of the flight: the speed in the old direction fades out, and a straight motion to the target replaces it.
        /// </summary>
        public void Land(Vector2 target, float landingSpeed)
        {
            velocity = velocity.MoveTowards(Vector2.Zero, info.acceleration * Delta);
            // The pull to the target replaces the speed that the old motion has lost: with a
            // landing speed of 10 and 4 left, the effect drifts at 4 and is pulled at 6.
            var next = (effect.position + velocity * Delta).MoveTowards(target, (landingSpeed - Speed) * Delta);
            // Only turns the picture, because the landing path doesn't depend on the angle. The
            // limit prevents a sudden flip: with a delta of 0.02 it allows 14 degrees.
            angle += Math.Clamp(TurnTo(next - effect.position), -LandingTurnRate * Delta, LandingTurnRate * Delta);
            Show(next, 0);
        }

        /// <summary>
        /// The shortest signed turn, from -180 to 180 degrees. From angle 350 to heading 10 the
        /// difference is -340, which becomes 20.
        /// </summary>
        float TurnTo(Vector2 heading) => MathF.IEEERemainder(heading.Angle() - angle, 360);

        void Show(Vector2 position, float turn)
        {
            // Follows the turn value gradually, so that the size doesn't jump when an arc begins
            // or ends: with a delta of 0.05 it covers a fifth of the gap.
            _turning += (turn - _turning) * Delta * 4;
            effect.size = info.scale.Evaluate(_turning);
            effect.position = position;
            if (info.rotate)
                effect.direction = angle;
        }
    }
}

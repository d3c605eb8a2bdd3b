namespace Feature.Location;

/// <summary>Turns to a building and fires a coconut at it.</summary>
public sealed class Cannon : Component
{
    const float AimSeconds = 0.18f;
    const float WidestTurn = 35;

    Transform _barrel = null!;
    Transform _muzzle = null!;
    Transform _coconut = null!;

    // How the coconut flies: the share of the distance that it has covered, its height above the straight line to the target, and its
    // scale.
    Curve _way = null!;
    Curve _height = null!;
    Curve _size = null!;
    Vector3 _target;

    public void AimAt(Vector3 target)
    {
        _target = target;
        var turn = (target - _barrel.Position).XY.Direction - 90;
        _barrel.TweenAngle(Math.Clamp(turn, -WidestTurn, WidestTurn), AimSeconds).WithEase(Ease.OutBack);
    }

    public void Fire(float flightSeconds)
    {
        var sky = _coconut.Parent!;
        var (from, to) = (sky.ToLocal(_muzzle.Position), sky.ToLocal(_target));
        Fly(0);
        _coconut.Object.SetActive(true);
        Tween.Value(0f, 1f, flightSeconds, Fly, this).WithEase(Ease.Linear).OnEnd(() => _coconut.Object.SetActive(false));

        void Fly(float share)
        {
            _coconut.LocalPosition = Vector3.Lerp(from, to, _way.Evaluate(share)) + Vector3.UnitY * _height.Evaluate(share);
            _coconut.LocalScale = new Vector3(_size.Evaluate(share));
        }
    }
}

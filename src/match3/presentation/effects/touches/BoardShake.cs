/*
 * Shakes the space's root around its rest position, which is taken to be zero. The age starts at
 * -delay, so the shaking begins when it rises above zero and stops at the set number of seconds.
 */
namespace Zentro.Effects;

/// <summary>Shakes the board when the effect that contains this component is shown.</summary>
public sealed class BoardShake : Component, IOnSetBodyHandler
{
    public float strength = 0.03f;
    public float delay;
    public float seconds = 0.3f;

    Transform? board;
    float _age;

    bool IsShaking => _age > 0 && _age < seconds;

    public void OnSetBody(GameEntity entity) => board = entity.space.root;

    protected override void OnEnabled() => _age = -delay;

    protected override void OnUpdate()
    {
        // Must run before the age advances: IsShaking then still describes the previous frame, so
        // the last offset is taken back even if this frame ends the shaking.
        Settle();
        _age += Time.Delta;
        // The offset fades in a straight line: with the default values, the factor at age 0.15 is
        // 0.03 * 0.5 = 0.015.
        if (IsShaking && board)
            board.LocalPosition = new Vector3(MathF.Sin(_age * 71), MathF.Cos(_age * 93), 0) * (strength * (1 - _age / seconds));
    }

    protected override void OnDisabled() => Settle();

    void Settle()
    {
        if (IsShaking && board)
            board.LocalPosition = Vector3.Zero;
    }
}

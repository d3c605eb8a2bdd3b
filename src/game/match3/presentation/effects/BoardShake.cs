/*
 * Offsets the board's root by a sine and a cosine that weaken linearly to nothing. OnSetBody
 * starts the age at minus the delay, and Settle lets go of the root, so later frames move nothing.
 */
namespace Zentro.Effects;

/// <summary>Shakes the space of the effect that it is part of.</summary>
public sealed class BoardShake : Component, IOnSetBodyHandler
{
    public float strength = 0.03f;
    public float delay;
    public float seconds = 0.3f;

    Transform? board;
    float age;

    public void OnSetBody(GameEntity entity) => (board, age) = (entity.space.root, -delay);

    protected override void OnUpdate()
    {
        age += Time.Delta;
        if (age >= seconds)
            Settle();
        else if (age > 0 && board)
            board.LocalPosition = new Vector3(MathF.Sin(age * 71), MathF.Cos(age * 93), 0) * (strength * (1 - age / seconds));
    }

    protected override void OnDisabled() => Settle();

    void Settle()
    {
        // Up to age 0 this shake hasn't moved the board.
        if (board && age > 0)
            board.LocalPosition = Vector3.Zero;
        board = null;
    }
}

namespace Zentro.Effects;

/// <summary>Shakes the space of the effect that it is part of, from the moment it is switched on.</summary>
public sealed class BoardShake : Component, IOnSetBodyHandler
{
    public float strength = 0.03f;
    public float delay;
    public float seconds = 0.3f;

    Transform? board;
    float age;

    bool IsShaking => age > 0 && age < seconds;

    public void OnSetBody(GameEntity entity) => board = entity.space.root;

    protected override void OnEnabled() => age = -delay;

    protected override void OnUpdate()
    {
        Settle();
        age += Time.Delta;
        if (IsShaking && board)
            board.LocalPosition = new Vector3(MathF.Sin(age * 71), MathF.Cos(age * 93), 0) * (strength * (1 - age / seconds));
    }

    protected override void OnDisabled() => Settle();

    void Settle()
    {
        if (IsShaking && board)
            board.LocalPosition = Vector3.Zero;
    }
}

using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>
/// Pauses the animation of two merging special chips until the server has answered. The animation calls <see cref="Hold"/> just before the
/// bang, so that the bang comes together with the hits.
/// </summary>
public sealed class AnswerGate : Component, IOnSetBodyHandler
{
    Referee? _referee;
    bool _holding;

    public void OnSetBody(GameEntity entity) => _referee = (entity as LevelContent)?.field?.referee;

    public void Hold() => SetHolding(_referee is { IsAnswerMissing: true });

    protected override void OnUpdate()
    {
        if (_holding)
            Hold();
    }

    protected override void OnDisabled() => SetHolding(false);

    void SetHolding(bool hold)
    {
        _holding = hold;
        this.Get<ContentAnimator>()?.TimeScale = hold ? 0 : 1;
    }
}

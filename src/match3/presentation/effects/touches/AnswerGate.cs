using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Lets a mix's clip pause before its bang, so that the bang comes with the hits however long the server takes.</summary>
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

using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Lets a mix's clip pause before its bang, so that the bang comes with the hits however long the server takes.</summary>
public sealed class AnswerGate : Component
{
    bool _holding;

    public void Hold() => SetHolding(BombHitBase.IsAnswerMissing);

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

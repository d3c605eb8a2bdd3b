using ZMatchThree.Core;

namespace Vexo.Play;

/// <summary>Keeps its object at the same size and place below the board while the board is scaled to fit the window.</summary>
public sealed class IndependentScale : Component
{
    const float Lowering = 0.2f;

    /// <summary>Any direct child of the board's object. It only serves to find that object, whose scale this component undoes.</summary>
    public Transform? _parentTransform;

    Vector3 _originalLocalScale;
    Vector3 _worldPosition;
    Field? _field;
    bool _wasChange;

    protected override void OnStart()
    {
        (_originalLocalScale, _worldPosition) = (Transform.LocalScale, Transform.Position);
        BuildLevelNode.OnCreatedFieldEvent += OnCreateField;
        OnCreateField(MatchManager.Instance.GetField());
    }

    protected override void OnDestroyed()
    {
        BuildLevelNode.OnCreatedFieldEvent -= OnCreateField;
        OnCreateField(null);
    }

    void OnCreateField(Field? field)
    {
        _field?.events?.onGameplayChangedState -= ChangeTransform;
        _field = field;
        _field?.events?.onGameplayChangedState += ChangeTransform;
    }

    void ChangeTransform(LevelGameplay.State state)
    {
        if (_parentTransform?.Parent?.LocalScale is not { X: not 0, Y: not 0, Z: not 0 } boardScale)
            return;

        var scale = _originalLocalScale / boardScale;
        if (_wasChange && Vector3.DistanceSquared(scale, Transform.LocalScale) < 1e-10f)
            return;

        if (!_wasChange)
            _worldPosition.Y -= Lowering;
        _wasChange = true;
        Transform.LocalScale = scale;
        Transform.Position = _worldPosition;
    }
}

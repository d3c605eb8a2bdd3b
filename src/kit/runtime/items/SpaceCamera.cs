using System.Collections;

namespace Zentro;

/// <summary>
/// The camera of a game world (<see cref="Space"/>). It moves the default camera, which all worlds share, and can follow another item.
/// </summary>
public class SpaceCamera : SpacePhysicalItem
{
    /// <summary>Rounds positions to steps that grow with the size of the view.</summary>
    public sealed class Discretor(SpaceCamera camera, float period = 0.05f)
    {
        public float Snap(float value) => MathF.Round(value / Step) * Step;

        float Step => camera.viewSizeVertical * period;
    }

    public const int UPDATE_ORDER = -1000;

    public SpacePhysicalItem? target;
    public Vector2 offset;
    public Vector2 forward;

    /// <summary>How far the target may move away before the camera follows it.</summary>
    public float backlash = 0.2f;

    /// <summary>The higher this is, the faster the camera follows its target. But with 0, it follows without any delay.</summary>
    public float smooth = 3;

    public Action<float>? onZoom;
    public Action<Vector2>? onMove;

    public override string bodyName { get; set; } = "SpaceCamera";
    public Camera? camera { get; private set; }

    /// <summary>Half the height of the view.</summary>
    public float viewSizeVertical
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Drive();
            onZoom?.Invoke(value);
        }
    } = 5;

    public float viewSizeHorizontal
    {
        get => viewSizeVertical * (camera ? camera.Aspect : 1);
        set => viewSizeVertical = value / (camera ? camera.Aspect : 1);
    }

    public float Top
    {
        get => position.Y + viewSizeVertical;
        set => position = position with { Y = value - viewSizeVertical };
    }

    public float Bottom
    {
        get => position.Y - viewSizeVertical;
        set => position = position with { Y = value + viewSizeVertical };
    }

    public float Right
    {
        get => position.X + viewSizeHorizontal;
        set => position = position with { X = value - viewSizeHorizontal };
    }

    public float Left
    {
        get => position.X - viewSizeHorizontal;
        set => position = position with { X = value + viewSizeHorizontal };
    }

    public override Vector2 position
    {
        get => base.position;
        set
        {
            var before = base.position;
            base.position = value;
            if (base.position == before)
                return;
            Drive();
            onMove?.Invoke(value);
        }
    }

    public override float direction
    {
        get => base.direction;
        set
        {
            base.direction = value;
            Drive();
        }
    }

    public Discretor GetDiscretor() => new(this);

    public Texture? TakePicture(int width, int height) => camera ? new Texture(camera.TakePicture(width, height)) : null;

    public bool Zoom(float size)
    {
        var before = viewSizeVertical;
        if (enabled)
            viewSizeVertical = size;
        return viewSizeVertical != before;
    }

    // The camera is set here and not in OnAddToSpace, because a CameraOperator uses it as soon as this item is in the context.
    public override void Initialize() => camera = SetUICamera.DefaultCamera;

    public override SpaceObject? EmitBody()
    {
        var emitted = base.EmitBody();
        emitted?.active = false;
        return emitted;
    }

    public override void OnEnable() => Drive();

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        Following().Run(space.coroutine, order: UPDATE_ORDER);
    }

    // All worlds share the camera, so this item moves it only while the item is enabled.
    void Drive()
    {
        if (enabled && camera)
            (camera.Transform.LocalPosition, camera.Transform.LocalAngle, camera.HalfHeight) = (position.XYZ, direction, viewSizeVertical);
    }

    IEnumerator Following()
    {
        while (IsAlive())
        {
            if (enabled && target && camera)
                Follow(target);
            yield return null;
        }
    }

    void Follow(SpacePhysicalItem followed)
    {
        var rest = followed.position - offset - forward.Rotate(followed.direction);
        var away = position - rest;
        if (smooth <= 0)
            position = rest;
        else if (away.Length() >= backlash)
            position -= (away - away.WithMagnitude(backlash)) * time.Delta * smooth;
        onMove?.Invoke(position);
    }
}

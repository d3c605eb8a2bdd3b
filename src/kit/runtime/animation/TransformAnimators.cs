/*
 * Small independent components that each control one part of their object's transform. The two
 * that turn it work in OnUpdate, while LockScale and LockRotation work in OnLateUpdate, so that
 * they correct what the updates of the same frame have changed.
 */
namespace Zentro;

/// <summary>Turns its object in steps, like the second hand of a clock.</summary>
public sealed class StepRotationAnimator : BaseBehaviour
{
    public float stepAngle = 30;
    public float frequency = 12;

    float lastTime;

    protected override void OnUpdate()
    {
        // Allows one step per frame at most, so a frame rate below the frequency slows the
        // rotation. A frequency of 0 makes the wait infinite.
        if (Time.UnscaledNow - lastTime < 1 / frequency)
            return;
        lastTime = Time.UnscaledNow;
        Transform.LocalAngle += stepAngle;
    }
}

public sealed class RandomRotation : BaseBehaviour, SpaceTime.ISensitiveComponent
{
    public FloatRange speedRange = new(90, 180);
    public bool randomizeOnEnable = true;
    public float speed;
    public Vector3 asix = Vector3.UnitZ;

    SpaceTime? time;

    public void OnChangeTime(SpaceTime? time) => this.time = time;

    protected override void OnEnabled()
    {
        if (!randomizeOnEnable)
            return;
        // Turning a unit vector keeps its length at 1, which CreateFromAxisAngle needs.
        asix = Vector3.Transform(Vector3.UnitZ, Quaternion.FromEuler(new Vector3(Chance.Value, Chance.Value, Chance.Value) * 360));
        speed = speedRange.Lerp(Chance.Value);
    }

    protected override void OnUpdate()
    {
        var turn = Quaternion.CreateFromAxisAngle(asix, float.DegreesToRadians(speed * (time?.Delta ?? Time.Delta)));
        // Normalizing keeps rounding errors from building up over many frames.
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * turn);
    }
}

/// <summary>Keeps the object's scale in the world the same when its parents' scale changes.</summary>
public sealed class LockScale : BaseBehaviour
{
    public bool initialScale;
    public Vector3 scale = Vector3.One;

    protected override void OnCreated()
    {
        if (initialScale)
            scale = Transform.WorldScale;
    }

    protected override void OnLateUpdate()
    {
        var inherited = Transform.Parent?.WorldScale ?? Vector3.One;
        // A parent scale of 0 on any axis would mean a division by zero, so the scale is then left
        // alone. With a wanted scale of 1 under a parent scale of 2, the local scale becomes 0.5.
        if (Transform.WorldScale != scale && inherited.X * inherited.Y * inherited.Z != 0)
            Transform.LocalScale = scale / inherited;
    }
}

public sealed class LockRotation : BaseBehaviour
{
    protected override void OnLateUpdate() => Transform.Rotation = Quaternion.Identity;
}

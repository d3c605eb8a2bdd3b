namespace Gemtide.Engine;

public readonly record struct Collision3D(Component Other, Vector3 Point, Vector3 Normal);

public readonly record struct RaycastHit3D(Component Body, Vector3 Point, float Distance);

/// <summary>The counterpart of <see cref="IContact2D"/>. It is never called, because the engine has no 3D bodies.</summary>
public interface IContact3D
{
    void OnContact(Collision3D collision, ContactPhase phase, bool isTrigger);
}

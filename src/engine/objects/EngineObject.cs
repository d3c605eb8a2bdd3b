using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>
/// Anything that can be destroyed. Once destroyed, it equals null and counts as false. But "?." and "is null" still treat it as an object.
/// </summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private protected set; }

    /// <summary>Destroys an object or component at the end of the frame, and an asset immediately.</summary>
    public virtual void Destroy() => DestroyNow();

    public virtual void DestroyNow() => IsDestroyed = true;

    public static implicit operator bool([NotNullWhen(true)] EngineObject? value) => value is { IsDestroyed: false };

    public static bool operator ==(EngineObject? a, EngineObject? b) => a is null ? !b : b is null ? !a : ReferenceEquals(a, b);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{Name} ({GetType().Name})";
}

/// <summary>Settings that are loaded from a content file. Each XML attribute there sets the field or property of the same name.</summary>
public abstract class DataAsset : EngineObject;

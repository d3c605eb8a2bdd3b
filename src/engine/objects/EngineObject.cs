using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>Whatever can be destroyed. Once it is, it equals null and tests false; "?." and "is null" can't know that.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private protected set; }

    /// <summary>Marks now and takes effect at the end of the frame. Assets, having no callbacks, go at once.</summary>
    public virtual void Destroy() => DestroyNow();

    public virtual void DestroyNow() => IsDestroyed = true;

    public static implicit operator bool([NotNullWhen(true)] EngineObject? value) => value is { IsDestroyed: false };

    public static bool operator ==(EngineObject? a, EngineObject? b) => a is null ? !b : b is null ? !a : ReferenceEquals(a, b);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{Name} ({GetType().Name})";
}

/// <summary>A record of settings that content fills by field name, like a component without an object.</summary>
public abstract class DataAsset : EngineObject;

namespace Zentro;

/// <summary>Marks the object under which the spaces hang. It must have scale 1.</summary>
public sealed class MainCanvas : Component;

namespace Zentro;

/// <summary>Marks the object that is the parent of all spaces. Its scale must be 1.</summary>
public sealed class MainCanvas : Component;

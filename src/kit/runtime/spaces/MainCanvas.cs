namespace Zentro;

/// <summary>Marks the object that is the parent of all game worlds (<see cref="Space"/>). Its scale must be 1.</summary>
public sealed class MainCanvas : Component;

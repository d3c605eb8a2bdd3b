namespace Gemtide.Engine;

/// <summary>Cuts its object, and all objects below it in the tree, to the object's rectangle.</summary>
public sealed class RectMask : Component;

namespace Gemtide.Engine;

/// <summary>Cuts its object, and all objects below it in the tree, to the object's rectangle. This includes sprites in the world.</summary>
public sealed class RectMask : Component;

namespace Gemtide.Engine;

/// <summary>Cuts its object and everything below it, sprites of the world too, to the object's rectangle.</summary>
public sealed class RectMask : Component;

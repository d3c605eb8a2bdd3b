/*
 * Holds an Image with just a fill amount, and Layout and Pointer methods that do nothing.
 */
namespace Gemtide.Engine;

public sealed class Image : Component { public float FillAmount { get; set; } }
public static class Layout { internal static void Changed(Transform? t) { } internal static void RunChanged() { } }
public static class Pointer { internal static void Deliver(Touch t) { } internal static void Clear() { } }

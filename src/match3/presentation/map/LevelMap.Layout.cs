/*
 * Works out where each section lies and when it is in view, and keeps the camera on the map. Each
 * LocationInfo builds on the one below it, so heights and level numbers add up from the bottom.
 * CameraLimiter takes the top of the last section as the map's height.
 */
namespace ZMatchThree.Seasons;

public sealed partial class LevelMap
{
    /// <summary>The place of one section on the map, and the section itself while it is in view.</summary>
    sealed class LocationInfo(LevelMapLocationBody prefab, LocationInfo? below)
    {
        public readonly LevelMapLocationBody prefab = prefab;
        public readonly int firstLevel = below is null ? 0 : below.firstLevel + below.Points.Length;
        public readonly float bottom = below?.top ?? 0;
        public LevelMapLocation? location;

        public float top => bottom + prefab.Length;

        public Vector2[] Points => prefab.pointsProvider?.points ?? [];

        /// <summary>
        /// Puts the template's lower edge on the section's bottom: with bottom 20 and a template
        /// from -5 to 5, the origin is at 25.
        /// </summary>
        public Vector2 Origin => new(0, bottom - MathF.Min(prefab.bottom, prefab.top));

        public Vector2 PlaceOf(int level) => Origin + Points[level - firstLevel];

        public bool IsVisible(SpaceCamera camera) =>
            top + MathF.Max(0, prefab.visibilityOffsetTop) >= camera.Bottom
            && bottom - MathF.Max(0, prefab.visibilityOffsetBottom) <= camera.Top;

        public void Remove()
        {
            location?.Kill();
            location = null;
        }
    }

    /// <summary>Keeps the camera between the two ends of the map, with a view as wide as one section.</summary>
    public sealed class CameraLimiter(LevelMap map) : CameraOperatorLimiter
    {
        /// <summary>
        /// Read only once, so the limiter must be made after OnAddToSpace has filled the sections.
        /// </summary>
        readonly float _height = map.locationInfos.LastOrDefault()?.top ?? 0;

        public override bool CropPosition(Vector2 position, out Vector2 cropped, Vector2 viewSize, float allowedOffset)
        {
            var (lowest, highest) = (viewSize.Y / 2, _height - viewSize.Y / 2);
            // If the view is taller than the map, lowest exceeds highest, and Math.Clamp would
            // throw without the swap.
            cropped = new Vector2(0, Math.Clamp(position.Y, MathF.Min(lowest, highest), MathF.Max(lowest, highest)));
            return true;
        }

        public override Vector2 GetOffset(Vector2 position, Vector2 viewSize) => Vector2.Zero;

        public override float CropZoom(float zoom) => zoom;

        public override float GetZoomTarget(float zoom) => zoom;

        public override void SetupCamera(SpaceCamera camera) => camera.viewSizeHorizontal = LevelMapLocationBody.Width / 2;
    }
}

namespace Gemtide.Engine;

public static class Vectors
{
    extension(Vector3 v)
    {
        public Vector2 XY => new(v.X, v.Y);
    }

    extension(Vector2 v)
    {
        public Vector3 XYZ => new(v, 0);

        /// <summary>The direction in degrees, counter-clockwise from the right.</summary>
        public float Direction => float.RadiansToDegrees(MathF.Atan2(v.Y, v.X));

        public static Vector2 FromDirection(float degrees)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            return new Vector2(cos, sin);
        }
    }

    extension(Quaternion q)
    {
        /// <summary>The rotation about the z axis in degrees, from 0 to 360.</summary>
        public float AngleZ
        {
            get
            {
                var degrees = float.RadiansToDegrees(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
                return degrees < -1e-4f ? degrees + 360 : Math.Max(degrees, 0);
            }
        }

        public static Quaternion FromAngleZ(float degrees) =>
            Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));

        /// <summary>Rotates about z, then x, then y. The angles are in degrees.</summary>
        public static Quaternion FromEuler(Vector3 degrees)
        {
            var radians = Vector3.DegreesToRadians(degrees);
            return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
        }
    }
}

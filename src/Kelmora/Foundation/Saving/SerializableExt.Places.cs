namespace Kelmora.Foundation;

/// <summary>
/// Stores numbers and positions in equal steps within a range. Writing also rounds the caller's variable to the stored
/// value, so that the game goes on with what a save would return.
/// </summary>
public static partial class SerializableExt
{
    private const float HorizontalRange = 1000;
    private const float VerticalRange = 100;
    private const float FullTurn = 360;

    /// <summary>Stores the value in one byte: 127 steps to either side of 0.</summary>
    public static bool SerializeLQ<T>(this T serializer, ref float value, float range = 2) where T : ISerializer
    {
        var step = (sbyte)ToStep(value, range, sbyte.MaxValue);
        var isRead = serializer.Serialize(ref step);
        value = step * range / sbyte.MaxValue;
        return isRead;
    }

    /// <summary>Stores the value in two bytes: 32767 steps to either side of 0.</summary>
    public static bool SerializeMQ<T>(this T serializer, ref float value, float range = 100) where T : ISerializer
    {
        var step = (short)ToStep(value, range, short.MaxValue);
        var isRead = serializer.Serialize(ref step);
        value = step * range / short.MaxValue;
        return isRead;
    }

    /// <summary>Stores a position in the world, precise to about 3 cm.</summary>
    public static bool SerializeMQ<T>(this T serializer, ref Vector3 pos) where T : ISerializer
    {
        serializer.SerializeMQ(ref pos.X, HorizontalRange);
        serializer.SerializeMQ(ref pos.Y, VerticalRange);
        return serializer.SerializeMQ(ref pos.Z, HorizontalRange);
    }

    /// <summary>
    /// Stores only the heading of a rotation, in one byte. The rotation that is read has no pitch and no roll.
    /// </summary>
    public static bool SerializeYaw<T>(this T serializer, ref Quaternion rot) where T : ISerializer
    {
        var heading = Turn.Angles(rot).Y;
        if (!serializer.SerializeLQ(ref heading, FullTurn))
            return false;
        rot = Turn.About(Vector3.UnitY, heading);
        return true;
    }

    /// <summary>
    /// Stores the position and heading of an object in the world. When the object is missing, the
    /// values are read and ignored.
    /// </summary>
    public static bool Serialize<T>(this T serializer, Transform? tform) where T : ISerializer
    {
        var isThere = tform.IsAlive();
        var pos = isThere ? tform!.Position : Vector3.Zero;
        var rot = isThere ? tform!.Rotation : Quaternion.Identity;
        serializer.SerializeMQ(ref pos);
        if (!serializer.SerializeYaw(ref rot))
            return false;
        if (isThere)
        {
            tform!.Position = pos;
            tform.Rotation = rot;
        }

        return true;
    }

    private static double ToStep(float value, float range, int steps) =>
        Math.Clamp(Math.Round((double)(value / range * steps)), -steps - 1, steps);
}

namespace Kelmora.Bases;

public partial class FuseEffect
{
    /// <summary>A transform whose position, rotation and scale can be eased separately.</summary>
    public readonly record struct TransformData(Vector3 Position, Quaternion Rotation, Vector3 Scale)
    {
        public TransformData(in Matrix matrix) : this(matrix.Translation, Turn.Look(matrix.AxisZ, matrix.AxisY),
            new(matrix.AxisX.Length(), matrix.AxisY.Length(), matrix.AxisZ.Length()))
        {
        }

        public Vector3 TransformPoint(Vector3 point) => TransformVector(point) + Position;
        public Vector3 TransformVector(Vector3 vector) => Rotation.Rotate(Scale * vector);
    }
}

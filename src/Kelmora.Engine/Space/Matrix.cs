namespace Kelmora.Engine;

/// <summary>
/// A 4 x 4 matrix for column vectors: <c>a * b</c> applies b first. The framework's own type multiplies the other way
/// round, so it is only used inside. The memory layout is that of a column-major matrix in OpenGL.
/// </summary>
public readonly struct Matrix(Matrix4x4 rows) : IEquatable<Matrix>
{
    private readonly Matrix4x4 _rows = rows;

    public static Matrix Identity => new(Matrix4x4.Identity);

    /// <summary>The same transform as a matrix of the framework, which is for row vectors.</summary>
    public Matrix4x4 ForRowVectors => _rows;

    public float this[int row, int column] => _rows[column, row];

    public Vector3 Translation => _rows.Translation;

    /// <summary>The direction of the local x axis, as long as its scale.</summary>
    public Vector3 AxisX => new(_rows.M11, _rows.M12, _rows.M13);
    public Vector3 AxisY => new(_rows.M21, _rows.M22, _rows.M23);
    public Vector3 AxisZ => new(_rows.M31, _rows.M32, _rows.M33);

    public float Determinant => _rows.GetDeterminant();

    /// <summary>The inverse, or all zeros when there is none.</summary>
    public Matrix Inverse => Matrix4x4.Invert(_rows, out var inverse) ? new(inverse) : default;

    public Matrix Transposed => new(Matrix4x4.Transpose(_rows));

    public static Matrix operator *(in Matrix a, in Matrix b) => new(b._rows * a._rows);

    public static Vector4 operator *(in Matrix a, Vector4 v) => Vector4.Transform(v, a._rows);

    public static bool operator ==(in Matrix a, in Matrix b) => a._rows == b._rows;
    public static bool operator !=(in Matrix a, in Matrix b) => a._rows != b._rows;

    public static Matrix Placed(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        m.M11 *= scale.X; m.M12 *= scale.X; m.M13 *= scale.X;
        m.M21 *= scale.Y; m.M22 *= scale.Y; m.M23 *= scale.Y;
        m.M31 *= scale.Z; m.M32 *= scale.Z; m.M33 *= scale.Z;
        m.Translation = position;
        return new(m);
    }

    public static Matrix Moved(Vector3 position) => new(Matrix4x4.CreateTranslation(position));
    public static Matrix Rotated(Quaternion rotation) => new(Matrix4x4.CreateFromQuaternion(rotation));
    public static Matrix Scaled(Vector3 scale) => new(Matrix4x4.CreateScale(scale));

    /// <summary>Makes a matrix from its four columns.</summary>
    public static Matrix FromColumns(Vector4 x, Vector4 y, Vector4 z, Vector4 w) => new(new Matrix4x4(
        x.X, x.Y, x.Z, x.W,
        y.X, y.Y, y.Z, y.W,
        z.X, z.Y, z.Z, z.W,
        w.X, w.Y, w.Z, w.W));

    /// <summary>A copy with one element changed.</summary>
    public Matrix With(int row, int column, float value)
    {
        var m = _rows;
        m[column, row] = value;
        return new(m);
    }

    /// <summary>
    /// The projection of a camera that looks along -z, with a vertical angle of view in degrees. Depth runs from -1 at
    /// the near plane to 1 at the far one.
    /// </summary>
    public static Matrix Perspective(float verticalDegrees, float aspect, float near, float far)
    {
        var f = 1f / MathF.Tan(verticalDegrees * Scalar.ToRadians * 0.5f);
        return FromColumns(
            new(f / aspect, 0, 0, 0),
            new(0, f, 0, 0),
            new(0, 0, (far + near) / (near - far), -1),
            new(0, 0, 2 * far * near / (near - far), 0));
    }

    public static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far) => FromColumns(
        new(2 / (right - left), 0, 0, 0),
        new(0, 2 / (top - bottom), 0, 0),
        new(0, 0, -2 / (far - near), 0),
        new(-(right + left) / (right - left), -(top + bottom) / (top - bottom), -(far + near) / (far - near), 1));

    /// <summary>Transforms a point, for a matrix without a projection.</summary>
    public Vector3 Point(Vector3 point) => Vector3.Transform(point, _rows);

    /// <summary>Transforms a direction, including its length, without the translation.</summary>
    public Vector3 Direction(Vector3 direction) => Vector3.TransformNormal(direction, _rows);

    /// <summary>Transforms a point by a matrix with a projection, which includes the division by w.</summary>
    public Vector3 Project(Vector3 point)
    {
        var v = Vector4.Transform(new Vector4(point, 1), _rows);
        return v.W == 0 ? default : new Vector3(v.X, v.Y, v.Z) / v.W;
    }

    public bool Equals(Matrix other) => _rows.Equals(other._rows);
    public override bool Equals(object? obj) => obj is Matrix other && Equals(other);
    public override int GetHashCode() => _rows.GetHashCode();
    public override string ToString() => Matrix4x4.Transpose(_rows).ToString();
}

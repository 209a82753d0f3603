namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>
    /// Computes when a ray leaves a cell through the edge that faces an axis; never if they are parallel.
    /// </summary>
    private readonly struct Exit
    {
        public readonly int Axis;
        private readonly Vector2 _direction;
        private readonly float _bias;

        public Exit(int axis, Vector2 axisDirection, Vector2 ray, float innerRadius)
        {
            Axis = axis;
            var dot = Vector2.Dot(axisDirection, ray);
            _direction = dot == 0 ? default : axisDirection / dot;
            _bias = dot == 0 ? float.PositiveInfinity : innerRadius / dot;
        }

        /// <summary>
        /// The time, in lengths of the ray, when it leaves the cell whose centre is this far from the ray's origin.
        /// </summary>
        public float GetTime(Vector2 wayToCentre) => _bias + Vector2.Dot(wayToCentre, _direction);
    }
}

namespace Kelmora.Mathematics;

public readonly partial struct HexDirections
{
    /// <summary>When a ray crosses the edges that face one axis. It never crosses edges parallel to it.</summary>
    private readonly struct Exit
    {
        public readonly int Axis;
        private readonly Vector2 _direction;
        private readonly float _bias;

        public Exit(int axis, Vector2 axisDirection, Vector2 ray, float innerRadius)
        {
            Axis = axis;
            float dot = Vector2.Dot(axisDirection, ray);
            _direction = dot == 0 ? default : axisDirection / dot;
            _bias = dot == 0 ? float.PositiveInfinity : innerRadius / dot;
        }

        /// <summary>The time, in lengths of the ray, at which it leaves the cell whose centre lies this way from its origin.</summary>
        public float GetTime(Vector2 wayToCentre) => _bias + Vector2.Dot(wayToCentre, _direction);
    }
}

namespace Kelmora.Engine.Particles;

/// <summary>One living particle.</summary>
internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float LifeTime;
    public float Size;

    /// <summary>Degrees, and degrees a second.</summary>
    public float Turn;
    public float Spin;

    /// <summary>About which a freely tumbling one turns.</summary>
    public Vector3 Axis;
    public Color Color;
}

namespace Kelmora.Engine.Particles;

/// <summary>A living particle.</summary>
internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float LifeTime;
    public float Size;

    /// <summary>The angle in degrees; <see cref="Spin"/> is its change per second.</summary>
    public float Turn;
    public float Spin;

    /// <summary>The axis about which a freely tumbling particle turns.</summary>
    public Vector3 Axis;
    public Color Color;
}

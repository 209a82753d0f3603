namespace Kelmora.Rendering;

/// <summary>Ribbons on the ground that show the way.</summary>
[StandIn]
public class PathDisplay : Component
{
    public class Instance
    {
        public Vector3 Source;
        public Vector3 Destination;
        public float Width;
    }
}

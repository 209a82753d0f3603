namespace Kelmora.Engine.Interface;

/// <summary>A line of text that stands in the world, around its object's place.</summary>
[StandIn]
public sealed class WorldLabel : Component
{
    public string Value = "";
    public Color Color = Color.White;

    /// <summary>The height of the letters.</summary>
    public float Size = 0.5f;
}

using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Rendering;

partial class BulletsMesh
{
    public enum UVModes
    {
        /// <summary>One sprite, stretched along the trail.</summary>
        Normal = 0,

        /// <summary>The sprite is repeated along the trail.</summary>
        TileH = 1,
    }

    public struct Instance
    {
        /// <summary>Set when the trail is added. Later trails have higher ids.</summary>
        public int Id;

        public Sprite Sprite;
        public int Layer;
        public UVModes UVMode;
        public Color Color;
        public Vector3 Position;

        /// <summary>The distance that the trail moves per second; with tiles, the whole length of the trail.</summary>
        public Vector3 Delta;

        public float BeginTime;
        public float EndTime;

        public readonly float Duration => EndTime - BeginTime;
    }

    public readonly record struct InstanceReference(Batch? Batch, int Id);

    public readonly record struct BatchKey(Texture Texture, int Layer);

    /// <summary>The trails with one texture on one layer.</summary>
    public sealed class Batch(Material material, float stretchTime)
    {
        public readonly Material Material = material;
        public readonly float StretchTime = stretchTime;

        /// <summary>The trails, in the order of their ids.</summary>
        public readonly List<Instance> Instances = [];

        public Mesh? Mesh;

        /// <summary>The time when the last trail has faded.</summary>
        public float EndTime;
    }
}

using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Rendering;

partial class BulletsMesh
{
    public enum UVModes
    {
        /// <summary>One sprite, stretched along the way.</summary>
        Normal = 0,

        /// <summary>The sprite laid in tiles along the way.</summary>
        TileH = 1,
    }

    public struct Instance
    {
        /// <summary>Given when it is added; they only grow.</summary>
        public int Id;

        public Sprite Sprite;
        public int Layer;
        public UVModes UVMode;
        public Color Color;
        public Vector3 Position;

        /// <summary>Units a second; tiled, the whole way.</summary>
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

        /// <summary>By ascending id.</summary>
        public readonly List<Instance> Instances = [];

        public Mesh? Mesh;

        /// <summary>When the last of them has faded.</summary>
        public float EndTime;
    }
}

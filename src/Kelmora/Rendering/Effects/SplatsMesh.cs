using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>
/// Draws marks that lie on the ground for a while, such as scorches and footprints. They fade by the times in their vertices, so
/// the mesh is only built again when a mark is added.
/// </summary>
public sealed class SplatsMesh : Component
{
    /// <summary>The number of seconds that a full colour channel stands for.</summary>
    private const float ColorSeconds = 10;

    /// <summary>Added to the bounds on all sides, because they only include the centres of the marks.</summary>
    private const float BoundsMargin = 3;

    private static readonly PropertyId BaseTimeId = "_BaseTime";

    /// <summary>The material for marks without one of their own.</summary>
    public Material? SplatMaterial;

    private readonly Dictionary<BatchConfig, Batch> _batches = [];
    private readonly HashSet<Batch> _invalidBatches = [];

    public struct Instance
    {
        private const float AnyRotation = -1;

        public Sprite Sprite;
        public Material? MaterialOverride;
        public Vector3 Position;

        /// <summary>The direction on the ground of the sprite's upper edge. Its length scales the sprite.</summary>
        public Vector2 Facing;

        /// <summary>The time when the mark appears; 0 for the time when it is added.</summary>
        public float StartTime;

        public float EndTime;

        /// <param name="rotation">The angle from Z in radians; -1 for a random one.</param>
        public void InitialiseFacing(float rotation, float scale)
        {
            if (rotation == AnyRotation)
                rotation = Chance.Float() * MathF.Tau;
            Facing = new Vector2(MathF.Sin(rotation), MathF.Cos(rotation)) * scale;
        }
    }

    public readonly record struct BatchConfig(Material Material, Texture Texture);

    public sealed class Batch(BatchConfig config)
    {
        public readonly BatchConfig Config = config;
        public readonly Material Material = new(config.Material) { MainTexture = config.Texture };
        public readonly List<Instance> Instances = [];
        public Mesh? Mesh;
        public float MaxEndTime;
    }

    public void AddInstance(Instance instance)
    {
        if (instance.StartTime == 0)
            instance.StartTime = Clock.Time;
        var batch = RequireBatch(instance.Sprite.Texture, instance.MaterialOverride);
        batch.Instances.Add(instance);
        _invalidBatches.Add(batch);
    }

    public Batch RequireBatch(Texture texture, Material? material)
    {
        var config = new BatchConfig(material ?? SplatMaterial!, texture);
        if (!_batches.TryGetValue(config, out var batch))
            _batches.Add(config, batch = new(config));
        return batch;
    }

    protected override void OnAfterFrame()
    {
        foreach (var batch in _invalidBatches)
            Rebuild(batch);
        _invalidBatches.Clear();
        foreach (var batch in _batches.Values)
            if (batch.Instances.Count > 0 && batch.MaxEndTime >= Clock.Time)
                Draw.Mesh(batch.Mesh!, 0, batch.Material, Matrix.Identity, null, 0, Shadows.None);
    }

    private static void Rebuild(Batch batch)
    {
        using var geometry = new GeoGenerator(Geometry.Instance, normals: true, colors: true, uvs: true);
        var indices = geometry.RequireBatch();
        batch.MaxEndTime = 0;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (var i = 0; i < batch.Instances.Count;)
        {
            var splat = batch.Instances[i];
            if (Clock.Time > splat.EndTime)
            {
                batch.Instances.RemoveAt(i);
                continue;
            }
            i++;
            batch.MaxEndTime = MathF.Max(batch.MaxEndTime, splat.EndTime);
            min = Vector3.Min(min, splat.Position);
            max = Vector3.Max(max, splat.Position);
            Append(geometry, indices, splat);
        }
        batch.Mesh ??= new Mesh(batch.Material.Name);
        batch.Material.SetFloat(BaseTimeId, Clock.TimeInHour);
        geometry.PushToMesh(batch.Mesh);
        if (batch.Instances.Count > 0)
            batch.Mesh.Bounds = Bounds.FromMinMax(min - new Vector3(BoundsMargin), max + new Vector3(BoundsMargin));
    }

    private static void Append(GeoGenerator geometry, Geometry.Batch indices, in Instance splat)
    {
        var first = geometry.VertexCount;
        foreach (var index in splat.Sprite.Triangles)
            indices.Add(first + index);

        var color = new Color((splat.EndTime - Clock.Time) / ColorSeconds, (Clock.Time - splat.StartTime) / ColorSeconds, 1);
        var right = new Vector3(splat.Facing.Y, 0, -splat.Facing.X);
        var up = new Vector3(splat.Facing.X, 0, splat.Facing.Y);
        var texCoords = splat.Sprite.TexCoords;
        var vertices = splat.Sprite.Vertices;
        for (var i = 0; i < vertices.Length; i++)
            geometry.AppendVertex(new MeshVertex
            {
                Position = splat.Position + right * vertices[i].X + up * vertices[i].Y,
                Normal = splat.Position,
                Color = color,
                Uv0 = new(texCoords[i], 0, 0),
            });
    }
}

/*
 * Turns the living particles into one mesh and draws it, once per frame after the simulation step.
 * The corners are gathered in static arrays that all systems share, so their content holds only
 * until the next system builds, and the filled part is then handed to this system's own mesh. Free
 * and ground particles get finished world positions here. For other facings, all corners of a
 * particle sit at its centre, and their offsets travel in the second set of texture coordinates.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Particles;

public partial class ParticleSystem
{
    private static readonly PropertyId FacingId = "_Facing";
    private static readonly PropertyId GlowId = "_Glow";
    private static readonly Vector3[] SquareCorners = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)];
    private static readonly Vector2[] SquareTexCoords = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    private static readonly int[] SquareIndices = [0, 1, 2, 0, 2, 3];

    private static Material? _plain;
    private static Vector3[] _positions = [];
    private static Vector3[] _normals = [];
    private static Vector2[] _offsets = [];
    private static Vector2[] _texCoords = [];
    private static Color32[] _colors = [];
    private static int[] _indices = [];

    private readonly PropertySet _look = new();
    private Mesh? _mesh;

    /// <summary>
    /// A particle gets its axis of tumbling only if this is Free at the moment it is emitted, so
    /// choose it before emitting.
    /// </summary>
    public ParticleFacing Facing;

    /// <summary>
    /// The shape of a particle at size 1; null for a square. Flat shapes have to lie in the plane of x and y.
    /// </summary>
    public Mesh? Form;

    /// <summary>The material; null for a plain one. Freely tumbling particles can also have one that is lit.</summary>
    public Material? Material;

    /// <summary>True for particles that are as bright at night as by day.</summary>
    public bool IsGlowing;

    /// <summary>The mesh with all particles as last drawn; null before the first was drawn.</summary>
    public Mesh? Mesh => _mesh;

    private void Draw()
    {
        BuildMesh();
        // The last particle can die in the step just before this. The mesh is still rebuilt, so
        // that it becomes empty, but nothing is drawn.
        if (_count == 0)
            return;
        _look.SetFloat(FacingId, (float)Facing);
        _look.SetFloat(GlowId, IsGlowing ? 1 : 0);
        // The positions are already in world space, hence the identity matrix.
        Graphics.Draw.Mesh(_mesh!, 0, Material ?? (_plain ??= new Material("Particle")), Matrix.Identity, _look, SceneObject.Layer, Shadows.None);
    }

    private void BuildMesh()
    {
        _mesh ??= new Mesh(Name);
        var corners = Form is null ? SquareCorners : Form.Positions;
        var colors = Form is null ? default : Form.Colors;
        var normals = Form is null ? default : Form.Normals;
        var form = Form is null ? SquareIndices : Form.Indices;
        var hasTexture = Form is null || Form.TexCoordWidth(0) == 2;
        var (vertexCount, indexCount) = (_count * corners.Length, _count * form.Length);
        Reserve(vertexCount, indexCount);

        // These start inverted so that the first particle replaces both.
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        var most = 0f;
        var (v, n) = (0, 0);
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            // Emit keeps LifeTime at 0.001 or more, so this cannot divide by zero.
            var life = particle.Age / particle.LifeTime;
            var size = particle.Size * (SizeOverLife?.Evaluate(life) ?? 1);
            var color = ColorOverLife.Length == 0 ? particle.Color : particle.Color * ColorAt(life);
            Color32 plain = color;
            most = MathF.Max(most, MathF.Abs(size));
            min = Vector3.Min(min, particle.Position);
            max = Vector3.Max(max, particle.Position);

            // Here v is still the particle's first vertex: the second square gets 4, 5, 6, 4, 6,
            // 7.
            foreach (var index in form)
                _indices[n++] = v + index;
            var (sin, cos) = MathF.SinCos(particle.Turn * Scalar.ToRadians);
            var turn = Facing == ParticleFacing.Free ? Quaternion.CreateFromAxisAngle(particle.Axis, particle.Turn * Scalar.ToRadians) : default;
            for (var c = 0; c < corners.Length; c++, v++)
            {
                var corner = corners[c] * size;
                _colors[v] = colors.IsEmpty ? plain : color * (Color)colors[c];
                switch (Facing)
                {
                    case ParticleFacing.Free:
                        _positions[v] = particle.Position + turn.Rotate(corner);
                        _normals[v] = normals.IsEmpty ? Vector3.UnitY : turn.Rotate(normals[c]);
                        _offsets[v] = default;
                        break;
                    case ParticleFacing.Ground:
                        // The shape's y becomes world z, then turns about the vertical: at 90
                        // degrees, corner (0, 0.5) lands at x 0.5, z 0.
                        _positions[v] = particle.Position + new Vector3(corner.X * cos + corner.Y * sin, 0, corner.Y * cos - corner.X * sin);
                        _normals[v] = Vector3.UnitY;
                        _offsets[v] = default;
                        break;
                    default:
                        _positions[v] = particle.Position;
                        // Not a unit normal but the velocity with which Move shifts the particle,
                        // drift included.
                        _normals[v] = particle.Velocity + Drift;
                        // Way leaves out the particle's own turn.
                        _offsets[v] = Facing == ParticleFacing.Way ? new(corner.X, corner.Y)
                            : new(corner.X * cos + corner.Y * sin, corner.Y * cos - corner.X * sin);
                        break;
                }
                if (Form is null)
                    _texCoords[v] = SquareTexCoords[c];
                else if (hasTexture)
                    _texCoords[v] = new(Form.TexCoords(0)[c * 2], Form.TexCoords(0)[c * 2 + 1]);
            }
        }

        _mesh.SetPositions(_positions.AsSpan(0, vertexCount));
        _mesh.SetNormals(_normals.AsSpan(0, vertexCount));
        _mesh.SetColors(_colors.AsSpan(0, vertexCount));
        if (hasTexture)
            _mesh.SetTexCoords(0, _texCoords.AsSpan(0, vertexCount));
        _mesh.SetTexCoords(1, _offsets.AsSpan(0, vertexCount));
        _mesh.SetIndices(0, _indices.AsSpan(0, indexCount));
        // Min and max cover only centres, so the box grows by the largest particle's reach.
        // Squares up to size 2 with centres at x 0 and 4 give middle 2 and half width 2 + 1.42.
        _mesh.Bounds = _count == 0 ? default : new Bounds((min + max) / 2, (max - min) / 2 + new Vector3(most * FormRadius()));
    }

    /// <summary>
    /// Half the diagonal of a unit square, rounded up; for a form, the farthest corner of its
    /// bounds from the origin, about which it turns.
    /// </summary>
    private float FormRadius() => Form is null ? 0.71f : (Vector3.Abs(Form.Bounds.Center) + Form.Bounds.Extents).Length();

    private Color ColorAt(float life)
    {
        // With three colours, life 0.75 gives 1.5: halfway between the second and the third.
        var at = life * (ColorOverLife.Length - 1);
        var index = Math.Clamp((int)at, 0, ColorOverLife.Length - 1);
        return Color.Lerp(ColorOverLife[index], ColorOverLife[Math.Min(index + 1, ColorOverLife.Length - 1)], at - index);
    }

    private static void Reserve(int vertices, int indices)
    {
        // The five vertex arrays grow together, so one length stands for all. Old content is
        // dropped, as each build writes anew.
        if (_positions.Length < vertices)
        {
            var length = Math.Max(vertices, _positions.Length * 2);
            _positions = new Vector3[length];
            _normals = new Vector3[length];
            _offsets = new Vector2[length];
            _texCoords = new Vector2[length];
            _colors = new Color32[length];
        }
        if (_indices.Length < indices)
            _indices = new int[Math.Max(indices, _indices.Length * 2)];
    }
}

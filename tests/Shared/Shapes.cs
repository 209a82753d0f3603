using Kelmora.Engine.Graphics;

namespace Kelmora.Testing;

internal static class Shapes
{
    /// <summary>A square of side 2 that faces the camera, which looks along z.</summary>
    public static Mesh Square()
    {
        var mesh = new Mesh("square");
        mesh.SetPositions([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)]);
        mesh.SetTexCoords(0, [new Vector2(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        mesh.SetIndices(0, [0, 1, 2, 0, 2, 3]);
        return mesh;
    }

    /// <summary>A material of one colour, without light.</summary>
    public static Material Plain(Color color) => new(new Shader("plain.glsl", PlainShader)) { Color = color };

    public const string PlainShader = """
        #include "Vertex.glsl"
        uniform vec4 _Color;
        #ifdef VERTEX
        void main() { gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
        #endif
        #ifdef FRAGMENT
        out vec4 Pixel;
        void main() { Pixel = _Color; }
        #endif
        """;
}

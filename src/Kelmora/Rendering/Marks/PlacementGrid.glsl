// The cells around a building that is being placed. Each cell is one texel, with a small gap between them.
#pragma state queue=2930 blend=alpha write=off cull=none offset=-4
#include "TerrainCells.glsl"

uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
out vec3 vWorld;
out vec2 vTexCoord;

void main()
{
    vWorld = WorldPosition(Position);
    vWorld.y = max(vWorld.y, FaceHeight(ToGrid(vWorld))) + 0.2;  // above the floors of buildings
    vTexCoord = TexCoord0.xy;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec2 vTexCoord;
out vec4 Pixel;

void main()
{
    vec4 cell = texture(_MainTex, vTexCoord);
    vec2 inside = abs(fract(vTexCoord * vec2(textureSize(_MainTex, 0))) - 0.5);
    float edge = max(inside.x, inside.y);
    float soft = fwidth(edge) + 0.01;
    float tile = smoothstep(0.46, 0.46 - soft, edge);
    float rim = smoothstep(0.36 - soft, 0.36, edge);
    Pixel = vec4(cell.rgb, cell.a * _Color.a * tile * mix(0.28, 0.75, rim));
}
#endif

// The ring around a selected entity: four quarters that move to the corners of its ground, with a small bounce.
#pragma state queue=2950 blend=alpha write=off cull=none offset=-4
#include "TerrainCells.glsl"

uniform vec4 _Sizes[32];  // the width, the depth, the seconds since it was selected, and the slot
uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
out vec3 vWorld;
out float vEdge;
out float vAlpha;

void main()
{
    const float widest = 0.5;  // the width of the mesh
    vec4 size = _Sizes[gl_InstanceID];
    float age = clamp(size.z * 4.0, 0.0, 1.0);
    float grown = 1.0 + 0.35 * pow(1.0 - age, 2.0) * cos(age * 4.7);
    vec3 local = Position;
    local.xz += (TexCoord0.xy - 0.5) * (size.xy - widest);
    vWorld = WorldPosition(local * vec3(grown, 1.0, grown));
    vWorld.y = max(vWorld.y, FaceHeight(ToGrid(vWorld))) + 0.17;  // above the plates of slots
    vEdge = TexCoord0.z;
    vAlpha = age;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in float vEdge;
in float vAlpha;
out vec4 Pixel;

void main()
{
    float line = smoothstep(0.0, 0.25, vEdge) * smoothstep(1.0, 0.85, vEdge);
    Pixel = vec4(WithHaze(_Color.rgb, vWorld), _Color.a * vAlpha * mix(0.18, 1.0, line));
}
#endif

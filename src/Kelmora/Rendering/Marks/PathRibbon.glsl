// The path on the ground: arrowheads that move towards the goal, and fade at both ends.
#pragma state queue=2940 blend=alpha write=off cull=none offset=-4
#include "TerrainCells.glsl"

uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
out vec3 vWorld;
out vec3 vPlace;

void main()
{
    vWorld = WorldPosition(Position);
    vWorld.y = max(vWorld.y, FaceHeight(ToGrid(vWorld))) + 0.08;
    vPlace = TexCoord0.xyz;  // from the start, across, and to the end; in widths of the ribbon
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec3 vPlace;
out vec4 Pixel;

void main()
{
    float aside = abs(vPlace.y - 0.5) * 2.0;
    float along = fract(vPlace.x * 0.8 + aside * 0.45 - Time.x * 1.2);
    float soft = fwidth(along) + 0.02;
    float head = smoothstep(0.0, soft, along) * smoothstep(0.36 + soft, 0.36, along) * smoothstep(1.0, 0.85, aside);
    float ends = clamp(vPlace.x, 0.0, 1.0) * clamp(vPlace.z, 0.0, 1.0);
    Pixel = vec4(WithHaze(_Color.rgb, vWorld), _Color.a * ends * head);
}
#endif

// Marks that lie on the ground and follow its slopes. They fade in, and pulse a little.
#pragma state queue=2950 blend=alpha write=off cull=none offset=-4
#include "TerrainCells.glsl"

uniform vec4 _InstanceData[32];  // seconds since the mark appeared
uniform vec4 _Color = vec4(1.0);
uniform float _Hover = 0.06;

#ifdef VERTEX
out vec3 vWorld;
out vec4 vColor;

void main()
{
    float age = _InstanceData[gl_InstanceID].x;
    vWorld = WorldPosition(Position);
    // A mark on a floor above the ground stays on that floor.
    vWorld.y = max(vWorld.y, FaceHeight(ToGrid(vWorld)) + Position.y) + _Hover;
    vColor = Color * _Color;
    vColor.a *= clamp(age * 8.0, 0.0, 1.0) * (0.85 + 0.15 * cos(age * 5.0));
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec4 vColor;
out vec4 Pixel;

void main()
{
    Pixel = vec4(WithHaze(vColor.rgb, vWorld), vColor.a);
}
#endif

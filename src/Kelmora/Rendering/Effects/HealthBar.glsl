// Health bars, which face the camera and are drawn over everything else.
#pragma state queue=3100 blend=alpha depth=always write=off cull=none
#include "Vertex.glsl"

uniform vec4 _Sizes[32];  // the part that is full, the size, the seconds since it appeared (up to 1), and 1

#ifdef VERTEX
out vec4 vSizes;
out vec2 vPlace;

void main()
{
    const vec2 size = vec2(1.8, 0.38);
    vSizes = _Sizes[gl_InstanceID];
    vPlace = TexCoord0.xy;
    vec2 aside = (vPlace - 0.5) * size * vSizes.y;
    vec3 world = WorldPosition(vec3(0.0)) + CameraRight.xyz * aside.x + CameraUp.xyz * aside.y;
    gl_Position = ViewProjection * vec4(world, 1.0);
}
#endif

#ifdef FRAGMENT
in vec4 vSizes;
in vec2 vPlace;
out vec4 Pixel;

void main()
{
    const vec3 rim = vec3(0.10, 0.12, 0.14);
    const vec3 empty = vec3(0.27, 0.24, 0.24);
    const vec3 good = vec3(0.61, 0.78, 0.33);
    const vec3 middling = vec3(1.0, 0.77, 0.42);
    const vec3 bad = vec3(0.90, 0.33, 0.24);
    float full = vSizes.x;
    vec2 inside = step(vec2(0.03, 0.2), vPlace) * step(vPlace, vec2(0.97, 0.8));
    vec3 fill = full > 0.5 ? mix(middling, good, full * 2.0 - 1.0) : mix(bad, middling, full * 2.0);
    vec3 color = (vPlace.x - 0.03) / 0.94 < full ? fill : empty;
    Pixel = vec4(mix(rim, color, inside.x * inside.y), clamp(vSizes.z * 4.0, 0.0, 1.0));
}
#endif

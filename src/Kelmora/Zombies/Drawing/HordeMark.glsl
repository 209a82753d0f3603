// Marks over sleepers that are only heard: each beats at its own time, and leaps when its sleeper is hit. Nothing hides the marks.
#pragma state queue=3060 blend=alpha write=off cull=back depth=always
#include "Vertex.glsl"

uniform vec4 _InstanceData[256];  // the time within a minute; seconds since the last hit
uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
out vec4 vColor;

void main()
{
    vec2 data = _InstanceData[gl_InstanceID].xy;
    float beat = pow(0.5 + 0.5 * sin(data.x * 6.2831853), 4.0);
    float leap = exp(-data.y * 8.0);
    vec3 position = Position * (1.0 + 0.25 * beat + 0.6 * leap) + vec3(0.0, 0.12 * beat, 0.0);
    vColor = Color * _Color;
    vColor.a *= 0.7 + 0.3 * beat;
    gl_Position = ViewProjection * vec4(WorldPosition(position), 1.0);
}
#endif

#ifdef FRAGMENT
in vec4 vColor;
out vec4 Pixel;

void main()
{
    Pixel = vColor;
}
#endif

// Draws the sky wherever nothing else was drawn, as one triangle over the whole view.
#pragma state depth=nearer write=off cull=none
#include "Vertex.glsl"
#include "Ground.glsl"

uniform mat4 _ClipToWorld;

#ifdef VERTEX
out vec3 vDirection;

void main()
{
    gl_Position = vec4(Position.xy, 1.0, 1.0);
    vec4 far = _ClipToWorld * gl_Position;
    vec4 near = _ClipToWorld * vec4(Position.xy, -1.0, 1.0);
    vDirection = far.xyz / far.w - near.xyz / near.w;
}
#endif

#ifdef FRAGMENT
in vec3 vDirection;
out vec4 Pixel;

void main()
{
    // A little noise hides the steps in the slow change of colour.
    float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    Pixel = vec4(BehindLand(normalize(vDirection)) + noise / 255.0, 1.0);
}
#endif

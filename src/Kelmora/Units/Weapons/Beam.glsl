// A beam of light, 1 long. It is drawn nearer to the camera than it is, so that low rises of the ground don't cut it in two.
#pragma state queue=3000 blend=alpha write=off cull=none
#include "Vertex.glsl"

#ifdef VERTEX
// How much nearer the end of the beam is drawn. Its beginning stays inside the lamp.
const float EndAhead = 2.0;

out vec4 vColor;

void main()
{
    vec3 world = WorldPosition(Position);
    // A point that moves towards the camera keeps its place in the picture.
    gl_Position = ViewProjection * vec4(world + ToCamera(world) * (EndAhead * Position.z), 1.0);
    vColor = Color;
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

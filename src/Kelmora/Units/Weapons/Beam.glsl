// A beam of light. It is drawn over everything that is only a little nearer to the camera, so that no rise of the ground cuts it.
#pragma state queue=3000 blend=alpha write=off cull=none
#include "Vertex.glsl"

#ifdef VERTEX
const float Ahead = 1.2;

out vec4 vColor;

void main()
{
    vec3 world = WorldPosition(Position);
    vec4 nearer = ViewProjection * vec4(world + ToCamera(world) * Ahead, 1.0);
    gl_Position = ViewProjection * vec4(world, 1.0);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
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

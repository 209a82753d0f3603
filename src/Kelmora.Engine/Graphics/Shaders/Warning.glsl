// Draws an object in plain pink when its own shader doesn't compile.
#include "Vertex.glsl"

#ifdef VERTEX
void main()
{
    gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0);
}
#endif

#ifdef FRAGMENT
out vec4 Pixel;

void main()
{
    Pixel = vec4(1.0, 0.0, 1.0, 1.0);
}
#endif

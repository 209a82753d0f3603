// A bolt of lightning on a strip of columns. Its crooked shape changes 25 times a second.
#pragma state queue=3000 blend=alpha write=off cull=none
#include "Vertex.glsl"

#ifdef VERTEX
out vec4 vColor;

float Throw(float column)
{
    float n = sin(column * 127.1 + floor(Time.x * 25.0) * 311.7 + LocalToWorld[3].x * 7.0) * 43758.5453;
    return fract(n) - 0.5;
}

void main()
{
    // Both ends stay in place.
    float inside = step(0.01, TexCoord0.x) * step(TexCoord0.x, 0.99);
    vec3 world = WorldPosition(Position + vec3(0.0, Throw(TexCoord0.x) * 1.6 * inside, 0.0));
    vColor = Color;
    gl_Position = ViewProjection * vec4(world, 1.0);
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

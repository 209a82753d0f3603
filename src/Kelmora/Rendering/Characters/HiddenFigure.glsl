// Draws a figure in one plain colour where scenery hides it. Moving figures are drawn later, and cover this.
#pragma state queue=2010 write=off cull=back depth=farther
#include "Skeleton.glsl"

uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
// Scenery nearer to the figure than this doesn't hide it, such as grass, the ground below it, or the side of its car.
const float Reach = 1.6;

void main()
{
    vec3 world = HasSkeleton() ? vec4(Position, 1.0) * SkeletonMatrix() : WorldPosition(Position);
    vec3 middle = LocalToWorld[3].xyz + vec3(0.0, 0.9, 0.0);
    vec4 before = ViewProjection * vec4(middle + ToCamera(middle) * Reach, 1.0);
    gl_Position = ViewProjection * vec4(world, 1.0);
    gl_Position.z = before.z / before.w * gl_Position.w;
}
#endif

#ifdef FRAGMENT
out vec4 Pixel;

void main()
{
    Pixel = _Color;
}
#endif

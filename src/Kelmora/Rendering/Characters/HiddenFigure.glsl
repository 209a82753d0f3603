// A figure where something stands before it, in one plain colour. What stands less than a step before it is itself.
#pragma state queue=2910 blend=alpha write=off cull=back depth=farther
#include "Skeleton.glsl"

uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
const float OneStep = 2.0;

void main()
{
    vec3 world = HasSkeleton() ? vec4(Position, 1.0) * SkeletonMatrix() : WorldPosition(Position);
    vec4 before = ViewProjection * vec4(world + ToCamera(world) * OneStep, 1.0);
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

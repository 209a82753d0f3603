// A figure where something stands before it, in one plain colour. It is measured from its foremost point, or it would
// hide itself.
#pragma state queue=2910 blend=alpha write=off cull=back depth=farther
#include "Skeleton.glsl"

uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
const float Middle = 0.9;

// From there to the tip of a hat; what reaches out farther has at least its own thickness.
const float Reach = 1.6;
const float Thickness = 0.6;

void main()
{
    vec3 world = HasSkeleton() ? vec4(Position, 1.0) * SkeletonMatrix() : WorldPosition(Position);
    vec3 middle = LocalToWorld[3].xyz + vec3(0.0, Middle, 0.0), way = ToCamera(middle);
    float reach = max(Reach, dot(world - middle, way) + Thickness);
    vec4 before = ViewProjection * vec4(middle + way * reach, 1.0);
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

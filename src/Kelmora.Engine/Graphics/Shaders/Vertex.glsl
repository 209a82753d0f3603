// The channels of a mesh and the matrix of the instance. A mesh without colours reads as white; other missing channels
// read as zero.
#include "View.glsl"

#ifdef VERTEX
layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec4 Tangent;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec4 TexCoord0;
layout(location = 5) in vec4 TexCoord1;
layout(location = 6) in vec4 TexCoord2;
layout(location = 7) in vec4 TexCoord3;
layout(location = 8) in mat4 LocalToWorld;

vec3 WorldPosition(vec3 local)
{
    return (LocalToWorld * vec4(local, 1.0)).xyz;
}

// Turns a normal into the world; correct also for unevenly scaled and mirrored instances.
vec3 WorldNormal(vec3 local)
{
    mat3 m = mat3(LocalToWorld);
    vec3 yz = cross(m[1], m[2]);
    return mat3(yz, cross(m[2], m[0]), cross(m[0], m[1])) * local * (dot(m[0], yz) < 0.0 ? -1.0 : 1.0);
}
#endif

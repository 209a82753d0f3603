// The vertex stage of all models, whether they stand still, follow a skeleton or play a baked animation. Include this
// file, and write a fragment stage that uses vWorld, vNormal, vColor and vTexCoord.
#pragma keywords BAKED
#include "Skeleton.glsl"
#ifdef BAKED
#include "BakedPose.glsl"
#endif

uniform vec4 _Color = vec4(1.0);
uniform sampler2D _MainTex;

#ifdef VERTEX
out vec3 vWorld;
out vec3 vNormal;
out vec4 vColor;
out vec2 vTexCoord;

void Pose(out vec3 world, out vec3 normal, inout vec4 color)
{
    if (HasSkeleton())
    {
        mat3x4 rows = SkeletonMatrix();
        world = vec4(Position, 1.0) * rows;
        normal = vec4(Normal, 0.0) * rows;
        return;
    }
    vec3 position = Position;
    normal = Normal;
#ifdef BAKED
    PoseBaked(position, normal, color);
#endif
    world = WorldPosition(position);
    normal = WorldNormal(normal);
}

void main()
{
    vColor = Color * _Color;
    Pose(vWorld, vNormal, vColor);
    vTexCoord = TexCoord0.xy;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec3 vNormal;
in vec4 vColor;
in vec2 vTexCoord;
out vec4 Pixel;
#endif

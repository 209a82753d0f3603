// Skinned models: an instance whose matrix has a position in the bone texture is moved by the bones stored there.
#include "Vertex.glsl"

#ifdef VERTEX
layout(location = 12) in vec4 Bones;
layout(location = 13) in vec4 BoneShares;
uniform sampler2D _BoneTex;

bool HasSkeleton()
{
    return LocalToWorld[0].w < -0.5;
}

// The rows of the matrix that moves the vertex into the world.
mat3x4 SkeletonMatrix()
{
    int start = int(-LocalToWorld[0].w) - 1;
    mat3x4 rows = mat3x4(0.0);
    for (int i = 0; i < 4; i++)
    {
        if (BoneShares[i] <= 0.0)
            continue;
        int at = start + int(Bones[i] + 0.5) * 3;
        for (int row = 0; row < 3; row++)
            rows[row] += BoneShares[i] * texelFetch(_BoneTex, ivec2((at + row) & 1023, (at + row) >> 10), 0);
    }
    return rows;
}
#endif

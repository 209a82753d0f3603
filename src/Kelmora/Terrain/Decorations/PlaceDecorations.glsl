// Finds the places of what grows and lies on the ground in view: up to a dozen of each kind in a cell, always the same
// ones, fewer and smaller the farther away they are.
#pragma keywords ENABLE_LOSCULL
#define _TerrainSize TerrainSize
#define _TerrainScale TerrainScale
#define _HeightTex HeightTexture
#define _ControlTex ControlTexture
#define _LosTexture LosTexture
#define ViewProjection DrawnProjection
#include "TerrainCells.glsl"
#undef ViewProjection

#ifdef KERNEL_CSMain
layout(local_size_x = 8, local_size_y = 8) in;

struct Kind
{
    float spreadMin, spreadMax;  // the ground for each one, in cells, where they stand thin and where thick
    float spread;                // how far they stray
};

struct Layer
{
    float scale;
    uint outs, kinds;            // four bits for each kind
};

struct Place
{
    vec3 at;
    uint form;                   // turn and size, each in half the bits
};

layout(std430) readonly buffer Types { Kind Kinds[]; };
layout(std430) readonly buffer Layers { Layer Surfaces[]; };
layout(std430) writeonly buffer InstancePositions0 { Place Places0[]; };
layout(std430) writeonly buffer InstancePositions1 { Place Places1[]; };
layout(std430) buffer InstancePositions0Count { uint Next0; };
layout(std430) buffer InstancePositions1Count { uint Next1; };

uniform sampler2D _ControlTex;
uniform mat4 ViewProjection;  // of the view they are placed for
uniform vec4 Range;
uniform vec4 Eye;  // also of that view: the camera's own may still stand where it last drew

const float SeaLevel = -2.0;
const float ThinsFrom = 65.0;
const float ThinsUpTo = 150.0;

vec4 Chance(uvec3 seed)
{
    uint a = seed.x * 0x9E3779B1u ^ seed.y * 0x85EBCA77u ^ seed.z * 0xC2B2AE3Du;
    a = (a ^ a >> 15) * 0x2C1B3C6Du;
    a = (a ^ a >> 12) * 0x297A2D39u;
    a ^= a >> 15;
    uint b = (a ^ 0x5BD1E995u) * 0x846CA68Bu;
    b ^= b >> 16;
    return vec4(a & 0xFFFFu, a >> 16, b & 0xFFFFu, b >> 16) / 65535.0;
}

bool IsInView(vec3 place)
{
    vec4 clip = ViewProjection * vec4(place, 1.0);
    // The area is a little larger than the view, which may move before the next placing.
    return all(lessThan(abs(clip.xy), vec2(clip.w * 1.06 + 2.0))) && clip.w > 0.0;
}

void Append(uint slot, vec3 at, float turn, float size)
{
    Place place = Place(at, packUnorm2x16(vec2(turn, size * 0.5)));
    if (slot == 1u)
    {
        uint next = atomicAdd(Next0, 1u);
        if (next < uint(Places0.length()))
            Places0[next] = place;
    }
    else
    {
        uint next = atomicAdd(Next1, 1u);
        if (next < uint(Places1.length()))
            Places1[next] = place;
    }
}

void Scatter(ivec2 cell, uint slot, uint type, float strength)
{
    Kind kind = Kinds[type];
    float count = 1.0 / mix(kind.spreadMin, kind.spreadMax, strength);
    for (int i = 0; float(i) < count; i++)
    {
        vec4 chance = Chance(uvec3(cell, type * 64u + uint(i)));
        vec2 grid = vec2(cell) + vec2(0.5 * float(cell.y & 1), 0.0) + (chance.xy - 0.5) * kind.spread;
        Triangle at = TriangleAt(grid);
        vec3 a = CellPlace(at.a, CellTexel(at.a)), b = CellPlace(at.b, CellTexel(at.b)), c = CellPlace(at.c, CellTexel(at.c));
        vec3 place = a * at.weights.x + b * at.weights.y + c * at.weights.z;
        if (place.y < SeaLevel + 0.5 || normalize(cross(b - a, c - a)).y < 0.85 || !IsInView(place))
            continue;

        // Far away, the last ones of a cell are left out first, and shrink before that.
        float near = 1.0 - smoothstep(ThinsFrom, ThinsUpTo, distance(place, Eye.xyz));
        float size = clamp((count * near - float(i) - Chance(uvec3(chance.xy * 65535.0, i)).x) * 4.0, 0.0, 1.0);
#ifdef ENABLE_LOSCULL
        size *= smoothstep(0.1, 0.9, SeenAt(place).r);
#endif
        if (size > 0.02)
            Append(slot, place, chance.z, size * (0.7 + 0.6 * chance.w));
    }
}

void main()
{
    ivec2 cell = ivec2(floor(Range.xy / TerrainScale.x)) + ivec2(gl_GlobalInvocationID.xy);
    if (any(greaterThanEqual(cell, ivec2(TerrainSize.xy))))
        return;
    vec3 cover = texelFetch(_ControlTex, cell, 0).rgb;
    Layer surface = Surfaces[int(cover.r * 31.0 + 0.5)];
    for (; surface.outs != 0u; surface.outs >>= 4, surface.kinds >>= 4)
        Scatter(cell, surface.outs & 15u, surface.kinds & 15u, cover.b);
}
#endif

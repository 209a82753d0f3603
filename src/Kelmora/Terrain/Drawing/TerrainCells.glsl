// The cells of the terrain as the height map has them, and the triangle of cells around any place.
#include "Vertex.glsl"
#include "Ground.glsl"

const float RowStep = 0.8660254;

vec4 CellTexel(ivec2 cell)
{
    return texelFetch(_HeightTex, clamp(cell, ivec2(0), ivec2(_TerrainSize.xy) - 1), 0);
}

// Where the vertex of a cell stands: cliffs move it aside, and those beyond the last cell end on one straight line.
vec3 CellPlace(ivec2 cell, vec4 texel)
{
    vec2 aside = (vec2(ivec2(texel.rg * 255.0 + 0.5) & 15) - 8.0) / 8.0;
    vec2 place = vec2(float(cell.x) + 0.5 * float(cell.y & 1), float(cell.y) * RowStep) + aside;
    place = clamp(place, vec2(0.5, 0.0), vec2(_TerrainSize.x - 1.0, (_TerrainSize.y - 1.0) * RowStep));
    return vec3(place.x * _TerrainScale.x, texel.b * _TerrainSize.z + _TerrainSize.w, place.y * _TerrainScale.x);
}

// Converts a place in the world into columns and rows of cells.
vec2 ToGrid(vec3 world)
{
    return world.xz * _TerrainScale.zw;
}

ivec2 NearestCell(vec2 grid)
{
    int row = int(floor(grid.y + 0.5));
    return ivec2(int(floor(grid.x - 0.5 * float(row & 1) + 0.5)), row);
}

// A random number from 0 to 1 that is always the same for the same cell.
float Scatter(ivec2 place)
{
    uint mixed = uint(place.x) * 0x9E3779B1u ^ uint(place.y) * 0x85EBCA77u;
    mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
    mixed ^= mixed >> 13;
    return float(mixed & 0xFFFFu) / 65535.0;
}

struct Triangle
{
    ivec2 a, b, c;  // clockwise from above
    vec3 weights;
    float id;  // as Scatter
};

Triangle TriangleAt(vec2 grid)
{
    vec2 skewed = vec2(grid.x - 0.5 * grid.y, grid.y);
    ivec2 corner = ivec2(floor(skewed));
    vec2 inside = skewed - vec2(corner);
    bool isUpper = inside.x + inside.y > 1.0;
    ivec2 a = isUpper ? corner + 1 : corner;
    ivec2 b = corner + (isUpper ? ivec2(1, 0) : ivec2(0, 1));
    ivec2 c = corner + (isUpper ? ivec2(0, 1) : ivec2(1, 0));
    vec3 weights = isUpper
        ? vec3(inside.x + inside.y - 1.0, 1.0 - inside.y, 1.0 - inside.x)
        : vec3(1.0 - inside.x - inside.y, inside.y, inside.x);
    return Triangle(
        ivec2(a.x + (a.y >> 1), a.y), ivec2(b.x + (b.y >> 1), b.y), ivec2(c.x + (c.y >> 1), c.y),
        weights, Scatter(ivec2(corner.x * 2 + int(isUpper), corner.y)));
}

// The height of the ground as it is drawn, but for cliffs.
float FaceHeight(vec2 grid)
{
    Triangle at = TriangleAt(grid);
    return dot(vec3(CellTexel(at.a).b, CellTexel(at.b).b, CellTexel(at.c).b), at.weights) * _TerrainSize.z + _TerrainSize.w;
}

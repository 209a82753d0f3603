// What the ground looks like at a place: the layers of the three cells around it, blended where they meet.
#include "TerrainCells.glsl"

#ifdef FRAGMENT
uniform sampler2D _ControlTex;
uniform sampler2DArray _LayerBColor;
uniform vec4 _LayerData[32];         // repeats in a unit, width of the border, metal, smoothness
uniform float _CliffLayer = 4.0;     // what steep faces show

struct Ground
{
    vec3 albedo;
    vec3 normal;
    float height;
    float open;  // how much of the sky is seen
};

struct Cover
{
    int layer;
    float turn;
    float strength;
};

Cover CoverOf(ivec2 cell)
{
    vec3 texel = texelFetch(_ControlTex, clamp(cell, ivec2(0), ivec2(_TerrainSize.xy) - 1), 0).rgb;
    return Cover(int(texel.r * 31.0 + 0.5), texel.g * 6.2831853 * 63.0 / 64.0, texel.b);
}

vec4 LayerTexel(int layer, float turn, vec2 place, vec2 dx, vec2 dy)
{
    vec2 way = vec2(cos(turn), sin(turn)) * _LayerData[layer].x;
    mat2 turned = mat2(way.x, way.y, -way.y, way.x);
    return textureGrad(_LayerBColor, vec3(turned * place, float(layer)), turned * dx, turned * dy);
}

// Neighbouring cells of one layer count as one, or borders would follow the cells.
vec3 Together(Cover a, Cover b, Cover c, vec3 weights)
{
    vec3 same = vec3(a.layer == b.layer, b.layer == c.layer, c.layer == a.layer);
    return weights + vec3(
        same.x * weights.y + same.z * weights.z,
        same.x * weights.x + same.y * weights.z,
        same.z * weights.x + same.y * weights.y);
}

vec3 CoverColor(Triangle at, vec2 place, vec2 dx, vec2 dy)
{
    Cover a = CoverOf(at.a), b = CoverOf(at.b), c = CoverOf(at.c);
    vec4 colorA = LayerTexel(a.layer, a.turn, place, dx, dy);
    vec4 colorB = LayerTexel(b.layer, b.turn, place, dx, dy);
    vec4 colorC = LayerTexel(c.layer, c.turn, place, dx, dy);

    vec3 weights = at.weights * max(vec3(a.strength, b.strength, c.strength), 0.03);
    weights /= weights.x + weights.y + weights.z;
    vec3 height = Together(a, b, c, weights) + (vec3(colorA.a, colorB.a, colorC.a) - 0.5) * 0.35;
    vec3 fringe = vec3(_LayerData[a.layer].y, _LayerData[b.layer].y, _LayerData[c.layer].y);
    weights *= max(height - max(height.x, max(height.y, height.z)) + fringe, 0.0) + 0.0001;
    return (colorA.rgb * weights.x + colorB.rgb * weights.y + colorC.rgb * weights.z) / (weights.x + weights.y + weights.z);
}

Ground GroundAt(vec3 world, vec2 grid)
{
    Triangle at = TriangleAt(grid);
    vec4 texelA = CellTexel(at.a), texelB = CellTexel(at.b), texelC = CellTexel(at.c);
    vec3 a = CellPlace(at.a, texelA), b = CellPlace(at.b, texelB), c = CellPlace(at.c, texelC);
    vec3 normal = normalize(cross(b - a, c - a));
    normal *= sign(normal.y);

    vec2 dx = dFdx(world.xz), dy = dFdy(world.xz);
    vec3 albedo = CoverColor(at, world.xz, dx, dy);

    // Steep faces are bare rock in layers.
    float steep = smoothstep(0.74, 0.62, normal.y);
    if (steep > 0.0)
    {
        vec2 along = normalize(vec2(-normal.z, normal.x) + 0.0001);
        vec2 side = vec2(dot(world.xz, along), world.y);
        int layer = int(_CliffLayer);
        vec3 rock = textureGrad(_LayerBColor, vec3(side * _LayerData[layer].x, _CliffLayer),
            vec2(dot(dx, along), dFdx(world.y)) * _LayerData[layer].x, vec2(dot(dy, along), dFdy(world.y)) * _LayerData[layer].x).rgb;
        albedo = mix(albedo, rock, steep);
    }

    albedo *= 0.96 + 0.08 * at.id;
    vec3 heights = vec3(a.y, b.y, c.y);
    return Ground(albedo, normal, dot(heights, at.weights), dot(vec3(texelA.a, texelB.a, texelC.a), at.weights));
}
#endif

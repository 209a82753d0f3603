// What the ground looks like at a place: the layers of the three cells around it, blended where they meet.
#include "TerrainCells.glsl"

const float SeaLevel = -2.0;

#ifdef FRAGMENT
uniform sampler2D _ControlTex;
uniform sampler2DArray _LayerBColor;  // alpha: how high each spot stands
uniform sampler2DArray _LayerNormal;  // red and green: how it is tilted
uniform vec4 _LayerData[32];         // repeats in a unit, width of the border, metal, smoothness
uniform float _CliffLayer = 4.0;     // what steep faces show

struct Ground
{
    vec3 albedo;
    vec3 normal;
    float height;
    float open;  // how much of the sky is seen
};

// Smooth patches from 0 to 1, as wide as the places are apart from each other in whole numbers.
float Patches(vec2 place)
{
    ivec2 corner = ivec2(floor(place));
    vec2 inside = fract(place);
    inside *= inside * (3.0 - 2.0 * inside);
    vec4 at = vec4(Scatter(corner), Scatter(corner + ivec2(1, 0)), Scatter(corner + ivec2(0, 1)), Scatter(corner + 1));
    return mix(mix(at.x, at.y, inside.x), mix(at.z, at.w, inside.x), inside.y);
}

// A shade for a whole face: wide patches of dry and of lush ground, and a little difference from face to face.
vec3 FaceTone(vec2 middle, float id)
{
    float lush = Patches(middle / 34.0) * 0.65 + Patches(middle / 13.0 + 7.5) * 0.35;
    return mix(vec3(1.07, 1.03, 0.97), vec3(0.80, 0.87, 0.91), smoothstep(0.2, 0.8, lush)) * (0.955 + 0.09 * id);
}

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

// From the ground to a layer's picture.
mat2 LayerTurn(Cover cover)
{
    vec2 way = vec2(cos(cover.turn), sin(cover.turn)) * _LayerData[cover.layer].x;
    return mat2(way.x, way.y, -way.y, way.x);
}

vec4 LayerTexel(sampler2DArray pictures, Cover cover, vec2 place, vec2 dx, vec2 dy)
{
    mat2 turn = LayerTurn(cover);
    return textureGrad(pictures, vec3(turn * place, float(cover.layer)), turn * dx, turn * dy);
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

// The colour of the cover, and by how much its shards tilt the ground.
vec3 CoverColor(Triangle at, vec2 place, vec2 dx, vec2 dy, out vec2 tilt)
{
    Cover a = CoverOf(at.a), b = CoverOf(at.b), c = CoverOf(at.c);
    vec4 colorA = LayerTexel(_LayerBColor, a, place, dx, dy);
    vec4 colorB = LayerTexel(_LayerBColor, b, place, dx, dy);
    vec4 colorC = LayerTexel(_LayerBColor, c, place, dx, dy);

    vec3 weights = at.weights * max(vec3(a.strength, b.strength, c.strength), 0.03);
    weights /= weights.x + weights.y + weights.z;
    vec3 height = Together(a, b, c, weights) + (vec3(colorA.a, colorB.a, colorC.a) - 0.5) * 0.5;
    vec3 fringe = vec3(_LayerData[a.layer].y, _LayerData[b.layer].y, _LayerData[c.layer].y);
    weights *= max(height - max(height.x, max(height.y, height.z)) + fringe, 0.0) + 0.0001;
    weights /= weights.x + weights.y + weights.z;

    tilt = vec2(0.0);
#if LEVEL > 400
    tilt += (LayerTexel(_LayerNormal, a, place, dx, dy).rg - 0.5) * LayerTurn(a) * weights.x / _LayerData[a.layer].x;
    tilt += (LayerTexel(_LayerNormal, b, place, dx, dy).rg - 0.5) * LayerTurn(b) * weights.y / _LayerData[b.layer].x;
    tilt += (LayerTexel(_LayerNormal, c, place, dx, dy).rg - 0.5) * LayerTurn(c) * weights.z / _LayerData[c.layer].x;
#endif
    return colorA.rgb * weights.x + colorB.rgb * weights.y + colorC.rgb * weights.z;
}

Ground GroundAt(vec3 world, vec2 grid)
{
    Triangle at = TriangleAt(grid);
    vec4 texelA = CellTexel(at.a), texelB = CellTexel(at.b), texelC = CellTexel(at.c);
    vec3 a = CellPlace(at.a, texelA), b = CellPlace(at.b, texelB), c = CellPlace(at.c, texelC);
    vec3 normal = normalize(cross(b - a, c - a));

    vec2 dx = dFdx(world.xz), dy = dFdy(world.xz);
    vec2 tilt;
    vec3 albedo = CoverColor(at, world.xz, dx, dy, tilt);

    // Steep faces are bare rock in layers.
    float steep = smoothstep(0.82, 0.72, normal.y);
    if (steep > 0.0)
    {
        vec2 along = normalize(vec2(-normal.z, normal.x) + 0.0001);
        vec2 side = vec2(dot(world.xz, along), world.y);
        int layer = int(_CliffLayer);
        vec3 rock = textureGrad(_LayerBColor, vec3(side * _LayerData[layer].x, _CliffLayer),
            vec2(dot(dx, along), dFdx(world.y)) * _LayerData[layer].x, vec2(dot(dy, along), dFdy(world.y)) * _LayerData[layer].x).rgb;
        albedo = mix(albedo, rock, steep);
    }

    albedo *= FaceTone((a + b + c).xz / 3.0, at.id);
    normal = normalize(normal + vec3(tilt.x, 0.0, tilt.y) * (1.0 - steep));
    float height = dot(vec3(a.y, b.y, c.y), at.weights);
    albedo *= mix(1.0, 0.78, smoothstep(SeaLevel + 0.32, SeaLevel + 0.1, height));
    return Ground(albedo, normal, height, dot(vec3(texelA.a, texelB.a, texelC.a), at.weights));
}
#endif

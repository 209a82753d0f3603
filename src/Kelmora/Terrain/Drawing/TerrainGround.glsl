// What the ground looks like at a place: the layers of the three cells around it, blended where they meet.
#include "TerrainCells.glsl"

const float SeaLevel = -2.0;

#ifdef FRAGMENT
uniform sampler2D _ControlTex;
uniform sampler2DArray _LayerBColor;  // alpha: how high each spot stands
uniform sampler2DArray _LayerNormal;  // red and green: how it is tilted
uniform vec4 _LayerData[32];          // repeats in a unit, width of the border, metal, smoothness
uniform vec4 _LayerData2[32];         // how fast its picture flows, then as above
uniform float _CliffLayer = 4.0;      // what steep faces show

struct Ground
{
    vec3 albedo;
    vec3 normal;
    vec2 finish;  // metal, smoothness
    float height;
    float open;   // how much of the sky is seen
};

// Smooth noise from 0 to 1, whose patches are one unit wide.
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

struct Surface
{
    vec3 color;
    vec2 tilt;
    vec2 finish;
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

// The matrix from places on the ground to places in a layer's picture.
mat2 LayerTurn(Cover cover)
{
    vec2 way = vec2(cos(cover.turn), sin(cover.turn)) * _LayerData[cover.layer].x;
    return mat2(way.x, way.y, -way.y, way.x);
}

// Neighbouring cells have their pictures rotated differently, so the graphics card can't tell by itself how wide a pixel is.
float LayerLevel(int layer, float pixelWidth)
{
    return log2(pixelWidth * _LayerData[layer].x * float(textureSize(_LayerBColor, 0).x));
}

vec4 LayerTexel(sampler2DArray pictures, Cover cover, vec2 place, float pixelWidth)
{
    vec2 flow = vec2(0.0, _LayerData2[cover.layer].x * Time.x);
    return textureLod(pictures, vec3(LayerTurn(cover) * place + flow, float(cover.layer)), LayerLevel(cover.layer, pixelWidth));
}

// How the shards of a cover lie on the ground.
vec2 TiltOf(Cover cover, vec2 place, float pixelWidth)
{
    return (LayerTexel(_LayerNormal, cover, place, pixelWidth).rg - 0.5) * LayerTurn(cover) / _LayerData[cover.layer].x;
}

// Neighbouring cells of one layer count as one; otherwise borders would run between them.
vec3 Together(Cover a, Cover b, Cover c, vec3 weights)
{
    vec3 same = vec3(a.layer == b.layer, b.layer == c.layer, c.layer == a.layer);
    return weights + vec3(
        same.x * weights.y + same.z * weights.z,
        same.x * weights.x + same.y * weights.z,
        same.z * weights.x + same.y * weights.y);
}

Surface SurfaceOf(Cover cover, vec4 color, vec2 place, float pixelWidth)
{
#if LEVEL > 400
    return Surface(color.rgb, TiltOf(cover, place, pixelWidth), _LayerData[cover.layer].zw);
#else
    return Surface(color.rgb, vec2(0.0), _LayerData[cover.layer].zw);
#endif
}

Surface SurfaceAt(Triangle at, vec2 place, float pixelWidth)
{
    Cover a = CoverOf(at.a), b = CoverOf(at.b), c = CoverOf(at.c);
    vec4 colorA = LayerTexel(_LayerBColor, a, place, pixelWidth);

    // Most cells have neighbours of their own layer, so that one lookup is enough.
    if (a == b && b == c)
        return SurfaceOf(a, colorA, place, pixelWidth);

    vec4 colorB = LayerTexel(_LayerBColor, b, place, pixelWidth);
    vec4 colorC = LayerTexel(_LayerBColor, c, place, pixelWidth);

    vec3 weights = at.weights * max(vec3(a.strength, b.strength, c.strength), 0.03);
    weights /= weights.x + weights.y + weights.z;
    vec3 height = Together(a, b, c, weights) + (vec3(colorA.a, colorB.a, colorC.a) - 0.5) * 0.5;
    vec3 fringe = vec3(_LayerData[a.layer].y, _LayerData[b.layer].y, _LayerData[c.layer].y);
    weights *= max(height - max(height.x, max(height.y, height.z)) + fringe, 0.0) + 0.0001;
    weights /= weights.x + weights.y + weights.z;

    Surface ofA = SurfaceOf(a, colorA, place, pixelWidth);
    Surface ofB = SurfaceOf(b, colorB, place, pixelWidth);
    Surface ofC = SurfaceOf(c, colorC, place, pixelWidth);
    return Surface(
        ofA.color * weights.x + ofB.color * weights.y + ofC.color * weights.z,
        ofA.tilt * weights.x + ofB.tilt * weights.y + ofC.tilt * weights.z,
        ofA.finish * weights.x + ofB.finish * weights.y + ofC.finish * weights.z);
}

Ground GroundAt(vec3 world, vec2 grid)
{
    Triangle at = TriangleAt(grid);
    vec4 texelA = CellTexel(at.a), texelB = CellTexel(at.b), texelC = CellTexel(at.c);
    vec3 a = CellPlace(at.a, texelA), b = CellPlace(at.b, texelB), c = CellPlace(at.c, texelC);
    vec3 normal = normalize(cross(b - a, c - a));

    float pixelWidth = (length(dFdx(world)) + length(dFdy(world))) * 0.5;
    Surface surface = SurfaceAt(at, world.xz, pixelWidth);
    vec3 albedo = surface.color;

    // Steep faces show bare rock in layers. The limit is steeper than any single face in a meadow.
    float steep = smoothstep(0.74, 0.62, normal.y);
    if (steep > 0.0)
    {
        vec2 along = normalize(vec2(-normal.z, normal.x) + 0.0001);
        int layer = int(_CliffLayer);
        vec3 rock = textureLod(_LayerBColor,
            vec3(vec2(dot(world.xz, along), world.y) * _LayerData[layer].x, _CliffLayer), LayerLevel(layer, pixelWidth)).rgb;
        albedo = mix(albedo, rock, steep);
    }

    albedo *= FaceTone((a + b + c).xz / 3.0, at.id);
    normal = normalize(normal + vec3(surface.tilt.x, 0.0, surface.tilt.y) * (1.0 - steep));
    float height = dot(vec3(a.y, b.y, c.y), at.weights);
    float wet = smoothstep(SeaLevel + 0.32, SeaLevel + 0.1, height);
    albedo *= 1.0 - 0.22 * wet;
    surface.finish.y = max(surface.finish.y, 0.45 * wet);
    return Ground(albedo, normal, surface.finish, height, dot(vec3(texelA.a, texelB.a, texelC.a), at.weights));
}
#endif

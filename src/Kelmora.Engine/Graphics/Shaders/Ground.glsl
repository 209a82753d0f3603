// Where a place lies on the terrain: how high the ground is, and whether anybody sees it.
#include "Sky.glsl"

uniform vec4 _TerrainSize;
uniform vec4 _TerrainInvSize;
uniform vec4 _TerrainScale;
uniform sampler2D _HeightTex;
uniform sampler2D _LosTexture;

// Rows of cells are shifted by half a cell in turn; a quarter is right for both within a quarter.
vec2 GroundTexCoord(vec3 world)
{
    return (world.xz * _TerrainScale.zw + vec2(0.25, 0.5)) * _TerrainInvSize.xy;
}

float GroundHeight(vec3 world)
{
    return _TerrainSize.z > 0.0 ? texture(_HeightTex, GroundTexCoord(world)).b * _TerrainSize.z + _TerrainSize.w : -1000.0;
}

// Places out of sight are darker and greyer, never black.
vec3 WithFogOfWar(vec3 color, vec3 world)
{
    vec2 seen = texture(_LosTexture, GroundTexCoord(world)).rg;
    float hidden = 1.0 - max(seen.g, seen.r * 0.35);
    vec3 grey = vec3(dot(color, vec3(0.3, 0.6, 0.1))) * vec3(0.52, 0.56, 0.62);
    return mix(color, mix(color * 0.5, grey, 0.7), hidden);
}

// 1 on the land, 0 where it ends: a narrow strip with a broken edge.
float MistClearness(vec3 world)
{
    const float width = 11.0;
    if (_TerrainSize.x <= 0.0 || CameraPosition.w > 0.5)
        return 1.0;
    vec2 toSide = min(world.xz, (_TerrainSize.xy - 1.0) * _TerrainScale.xy - world.xz);
    float ragged = sin(world.x * 0.71 + 2.0 * sin(world.z * 0.33)) * sin(world.z * 0.83 + 2.0 * sin(world.x * 0.29));
    return smoothstep(0.0, 1.0, min(toSide.x, toSide.y) / width + 0.3 * ragged - 0.15);
}

// The land ends in mist of one colour with what lies behind it.
vec3 WithMist(vec3 color, vec3 world)
{
    float clear = MistClearness(world);
    return clear >= 1.0 ? color : mix(SkyColor(normalize(world - CameraPosition.xyz)), color, clear);
}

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

// The land ends in mist of one colour with the sky behind it.
vec3 WithMist(vec3 color, vec3 world)
{
    const float width = 32.0;
    if (_TerrainSize.x <= 0.0 || CameraPosition.w > 0.5)
        return color;
    vec2 toSide = min(world.xz, (_TerrainSize.xy - 1.0) * _TerrainScale.xy - world.xz);
    float clear = min(toSide.x, toSide.y) / width;
    return clear >= 1.0 ? color : mix(SkyColor(normalize(world - CameraPosition.xyz)), color, smoothstep(0.0, 1.0, clear));
}

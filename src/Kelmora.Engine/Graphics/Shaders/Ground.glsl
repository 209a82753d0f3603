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

// Red was ever seen, green is seen now. Each of the two rows around a place is read where its cells lie, and what lies
// between the cells is smooth: otherwise the border would be a saw.
vec2 SeenAt(vec3 world)
{
    vec2 grid = world.xz * _TerrainScale.zw;
    float row = floor(grid.y);
    vec2 column = vec2(grid.x) - 0.5 * mod(vec2(row, row + 1.0), 2.0);
    column = floor(column) + smoothstep(0.0, 1.0, fract(column)) + 0.5;
    vec2 below = texture(_LosTexture, vec2(column.x, row + 0.5) * _TerrainInvSize.xy).rg;
    vec2 above = texture(_LosTexture, vec2(column.y, row + 1.5) * _TerrainInvSize.xy).rg;
    return mix(below, above, smoothstep(0.0, 1.0, grid.y - row));
}

// 1 at night, 0 from dawn to dusk.
float Night()
{
    return clamp((0.37 - AmbientSky.g) * 8.0, 0.0, 1.0);
}

// What is out of sight is greyer and darker, what nobody ever saw even more so. None of it is black, and it is still land,
// with its own colours, its light and shade.
vec3 WithFogOfWar(vec3 color, vec3 world)
{
    vec2 seen = SeenAt(world);
    if (seen.g >= 1.0)
        return color;
    float night = Night();
    vec3 grey = dot(color, vec3(0.30, 0.59, 0.11)) * mix(vec3(0.95, 1.00, 1.08), vec3(0.65, 0.95, 1.50), night);
    vec3 known = mix(color, grey, 0.35) * mix(0.82, 0.95, night);
    vec3 unknown = mix(color, grey, 0.6) * mix(0.62, 0.75, night);
    return mix(mix(unknown, known, seen.r), color, seen.g);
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

// Deep water far out: the flatter one looks, the more of the sky lies on it.
vec3 FarSea(vec3 world)
{
    vec3 toCamera = normalize(CameraPosition.xyz - world);
    float glance = pow(1.0 - max(toCamera.y, 0.0), 4.0);
    vec3 deep = vec3(0.12, 0.27, 0.35) * (AmbientSky.rgb + SunColor.rgb * max(SunDirection.y * 0.88 + 0.12, 0.0));
    return mix(deep, SkyColor(vec3(-toCamera.x, toCamera.y, -toCamera.z)), 0.04 + 0.5 * glance);
}

// Beyond its border the land goes on as it ends: where that is sea, as deep sea.
vec3 BehindLand(vec3 direction)
{
    const float level = -2.0;
    vec3 color = SkyColor(direction);
    if (_TerrainSize.x <= 0.0 || direction.y > -0.001)
        return color;
    vec3 place = CameraPosition.xyz + direction * ((CameraPosition.y - level) / -direction.y);
    vec3 border = vec3(clamp(place.xz, vec2(2.0), (_TerrainSize.xy - 2.0) * _TerrainScale.xy), 0.0).xzy;
    // Toward the horizon mist and sea are one.
    float sea = max(smoothstep(level, level - 1.0, GroundHeight(border)), smoothstep(0.3, 0.06, -direction.y));
    // Far out nobody can tell where it ends and the sky begins.
    return mix(color, mix(SkyColor(vec3(direction.x, 0.0, direction.z)), WithHaze(FarSea(place), place), smoothstep(-0.02, 0.09, -direction.y)), sea);
}

// Land and sea end in mist of one colour with what lies behind them.
vec3 WithMist(vec3 color, vec3 world)
{
    float clear = MistClearness(world);
    return clear >= 1.0 ? color : mix(BehindLand(normalize(world - CameraPosition.xyz)), color, clear);
}

// What models and effects need to know about the terrain below them: its height, and whether the player's side sees it.
#include "Sky.glsl"

uniform vec4 _TerrainSize;
uniform vec4 _TerrainInvSize;
uniform vec4 _TerrainScale;
uniform sampler2D _HeightTex;
uniform sampler2D _LosTexture;

// Every second row of cells is shifted by half a cell. Shifting all of them by a quarter is never wrong by more than a
// quarter.
vec2 GroundTexCoord(vec3 world)
{
    return (world.xz * _TerrainScale.zw + vec2(0.25, 0.5)) * _TerrainInvSize.xy;
}

float GroundHeight(vec3 world)
{
    return _TerrainSize.z > 0.0 ? texture(_HeightTex, GroundTexCoord(world)).b * _TerrainSize.z + _TerrainSize.w : -1000.0;
}

// Whether a place has been seen: x is 1 if it was ever seen, y is 1 if it is seen now. Rows of cells are shifted
// against each other, so the two nearest rows are read one by one; a single reading would give a jagged border.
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

// 1 at night, 0 by day. While the sky is still bright but the sun is weak, it lies between them.
float Night()
{
    return clamp((0.60 - AmbientSky.g - SunColor.g * 0.5) * 6.0, 0.0, 1.0);
}

// Makes land that is out of sight greyer and darker, and land that was never seen even more so. It never gets black,
// and keeps its colours, light and shade.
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

// 1 on the land, falling to 0 in a narrow strip with an uneven edge at the border of the land.
float MistClearness(vec3 world)
{
    const float width = 11.0;
    if (_TerrainSize.x <= 0.0 || CameraPosition.w > 0.5)
        return 1.0;
    vec2 toSide = min(world.xz, (_TerrainSize.xy - 1.0) * _TerrainScale.xy - world.xz);
    float ragged = sin(world.x * 0.71 + 2.0 * sin(world.z * 0.33)) * sin(world.z * 0.83 + 2.0 * sin(world.x * 0.29));
    return smoothstep(0.0, 1.0, min(toSide.x, toSide.y) / width + 0.3 * ragged - 0.15);
}

// The colour of deep water far away. The flatter the view on it, the more of the sky is reflected.
vec3 FarSea(vec3 world)
{
    vec3 toCamera = normalize(CameraPosition.xyz - world);
    float glance = pow(1.0 - max(toCamera.y, 0.0), 4.0);
    vec3 deep = vec3(0.12, 0.27, 0.35) * (AmbientSky.rgb + SunColor.rgb * max(SunDirection.y * 0.88 + 0.12, 0.0));
    return mix(deep, SkyColor(vec3(-toCamera.x, toCamera.y, -toCamera.z)), 0.04 + 0.5 * glance);
}

// The colour in a direction beyond the border of the land: deep sea where the land ends in the sea, otherwise the sky.
vec3 BehindLand(vec3 direction)
{
    const float level = -2.0;
    vec3 color = SkyColor(direction);
    if (_TerrainSize.x <= 0.0 || direction.y > -0.001)
        return color;
    vec3 place = CameraPosition.xyz + direction * ((CameraPosition.y - level) / -direction.y);
    vec3 border = vec3(clamp(place.xz, vec2(2.0), (_TerrainSize.xy - 2.0) * _TerrainScale.xy), 0.0).xzy;
    // Towards the horizon there is always sea, which fades into the mist.
    float sea = max(smoothstep(level, level - 1.0, GroundHeight(border)), smoothstep(0.3, 0.06, -direction.y));
    // The far sea fades into the colour of the sky, so that there is no visible line between them.
    return mix(color, mix(SkyColor(vec3(direction.x, 0.0, direction.z)), WithHaze(FarSea(place), place), smoothstep(-0.02, 0.09, -direction.y)), sea);
}

// Fades land and sea at their border into the colour of what lies behind them.
vec3 WithMist(vec3 color, vec3 world)
{
    float clear = MistClearness(world);
    return clear >= 1.0 ? color : mix(BehindLand(normalize(world - CameraPosition.xyz)), color, clear);
}

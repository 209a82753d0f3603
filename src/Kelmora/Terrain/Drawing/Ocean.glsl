// The sea: the same tiles, flat at its level. Shallow water shows the ground below, lit through the water.
#pragma levels 400 600
#include "TerrainVertex.glsl"
#include "TerrainGround.glsl"
#include "Lighting.glsl"

const float Hour = 3600.0;  // after which the time starts anew

uniform vec4 _DeepColor = vec4(0.13, 0.30, 0.38, 1.0);
uniform vec4 _ShallowColor = vec4(0.37, 0.60, 0.61, 1.0);
uniform vec4 _FoamColor = vec4(0.86, 0.90, 0.88, 1.0);

float Cycle(float count)
{
    return Time.x / Hour * 6.2831853 * count;
}

// Waves stand still at the shore, so that the shore line does not move.
vec3 TilePlace(ivec2 cell)
{
    vec2 place = vec2(float(cell.x) + 0.5 * float(cell.y & 1), float(cell.y) * RowStep) * _TerrainScale.x;
    float depth = SeaLevel - CellPlace(cell, CellTexel(cell)).y;
    float wave = sin(dot(place, vec2(0.31, 0.17)) + Cycle(640.0)) + sin(dot(place, vec2(-0.23, 0.41)) + Cycle(-830.0))
        + 0.6 * sin(dot(place, vec2(0.83, -0.57)) + Cycle(1210.0));
    return vec3(place.x, SeaLevel + 0.07 * wave * smoothstep(0.3, 1.8, depth), place.y);
}

#ifdef FRAGMENT
// How open the water is: 0 on a pond, 1 on the sea. Waves break on open water only.
float Openness(vec3 world)
{
    const float away = 14.0;
    float lowest = min(min(GroundHeight(world + vec3(away, 0.0, 0.0)), GroundHeight(world - vec3(away, 0.0, 0.0))),
        min(GroundHeight(world + vec3(0.0, 0.0, away)), GroundHeight(world - vec3(0.0, 0.0, away))));
    return smoothstep(SeaLevel - 0.9, SeaLevel - 1.3, lowest);
}

void main()
{
#ifndef DEPTH_ONLY
    Triangle at = TriangleAt(vGrid);
    vec3 a = TilePlace(at.a), b = TilePlace(at.b), c = TilePlace(at.c);
    // Every face leans a little in its own direction, and glitters at its own time.
    vec3 normal = normalize(cross(b - a, c - a));
    normal = normalize(normal + vec3(sin(at.id * 113.0), 0.0, cos(at.id * 71.0)) * 0.035);
    vec3 toCamera = ToCamera(vWorld);

    // The line of sight is refracted down to the ground.
    float above = max(SeaLevel - FaceHeight(vGrid), 0.0);
    vec3 below = vWorld;
    below.xz -= toCamera.xz / max(toCamera.y, 0.3) * min(above, 2.0) * 0.6;
    Ground ground = GroundAt(below, ToGrid(below));
    float depth = max(SeaLevel - ground.height, 0.0);
    depth = min(depth, above * 2.0);

    float shadow = SunShadow(vWorld, normal) * CloudLight(vWorld);
    vec3 bottom = Shade(ground.albedo, ground.normal, shadow);
    vec3 clear = exp2(-depth * vec3(1.9, 0.75, 0.65));
    vec3 water = mix(_ShallowColor.rgb, _DeepColor.rgb, smoothstep(0.2, 2.4, depth));
    water *= 0.97 + 0.06 * at.id;
    vec3 color = mix(Shade(water, normal, shadow), bottom * mix(vec3(1.0), vec3(0.80, 0.95, 0.95), min(depth * 4.0, 1.0)), clear);

    float glance = pow(1.0 - max(dot(toCamera, normal), 0.0), 4.0);
    vec3 mirrored = reflect(-toCamera, normal);
    color = mix(color, SkyColor(vec3(mirrored.x, abs(mirrored.y), mirrored.z)), (0.04 + 0.5 * glance) * min(depth * 3.0, 1.0));
    // A face that is near to the camera is too large to glitter.
    float glitter = pow(max(dot(mirrored, SunDirection.xyz), 0.0), 130.0) * smoothstep(10.0, 50.0, 1.0 / gl_FragCoord.w);
    color += SunColor.rgb * shadow * glitter * 0.5 * min(depth, 1.0);

    // Foam lies along the edge, and every few seconds a thin line of it comes in, here earlier, there later.
    float along = Patches(vWorld.xz / 23.0);
    float swash = 0.5 + 0.5 * sin(Cycle(500.0) + along * 6.0);
    float edge = 0.05 + 0.08 * swash;
    float foam = smoothstep(edge, edge * 0.5, depth) * (0.65 + 0.25 * at.id);
    float coming = fract(Time.x / Hour * 500.0 + along * 2.0);
    float crest = abs(depth - mix(1.1, 0.1, coming)) / (0.10 - 0.06 * coming);
    foam = max(foam, smoothstep(1.0, 0.4, crest) * coming * (1.0 - coming) * (1.2 + at.id));
    foam *= mix(0.3, 1.0, Openness(vWorld));
    color = mix(color, Shade(_FoamColor.rgb, vec3(0.0, 1.0, 0.0), shadow), foam);
    Pixel = vec4(WithMist(WithHaze(WithFogOfWar(color, vWorld), vWorld), vWorld), 1.0);
#endif
}
#endif

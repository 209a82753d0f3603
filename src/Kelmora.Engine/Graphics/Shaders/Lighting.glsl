// Sun, shadows and the light from all around: the look that models, terrain and water share.
#pragma keywords QUALITY_LOW
#include "View.glsl"
#include "Sky.glsl"

#ifdef FRAGMENT
uniform sampler2DShadow _ShadowMap;
uniform sampler2D _CloudCoverTex;
uniform vec4 _Lamps[16];          // places, and how far they shine; 0 ends the row
uniform vec4 _LampColor;          // its last part is 0 while all are off

// 1 in the sun, 0 in full shadow.
float SunShadow(vec3 world, vec3 normal)
{
    // A texel of the map covers the more depth the flatter the light falls.
    float facing = clamp(dot(normal, SunDirection.xyz), 0.08, 1.0);
    float steepness = sqrt(1.0 - facing * facing) / facing;
    vec3 at = (WorldToShadow * vec4(world + normal * ShadowRange.w * (1.2 + 1.4 * min(steepness, 6.0)), 1.0)).xyz;
    if (any(lessThan(at.xy, vec2(0.0))) || any(greaterThan(at.xy, vec2(1.0))) || at.z > 1.0)
        return 1.0;
#ifdef QUALITY_LOW
    float lit = texture(_ShadowMap, at);
#else
    // Eight taps on two rings, each smoothed by the card, make one soft edge.
    vec2 near = vec2(0.9, 0.35) * ShadowRange.x;
    vec2 far = vec2(0.8, 2.0) * ShadowRange.x;
    float lit = texture(_ShadowMap, at + vec3(near.x, near.y, 0.0)) + texture(_ShadowMap, at + vec3(-near.y, near.x, 0.0))
        + texture(_ShadowMap, at + vec3(-near.x, -near.y, 0.0)) + texture(_ShadowMap, at + vec3(near.y, -near.x, 0.0))
        + texture(_ShadowMap, at + vec3(far.x, far.y, 0.0)) + texture(_ShadowMap, at + vec3(-far.y, far.x, 0.0))
        + texture(_ShadowMap, at + vec3(-far.x, -far.y, 0.0)) + texture(_ShadowMap, at + vec3(far.y, -far.x, 0.0));
    lit *= 0.125;
#endif
    float fade = clamp((distance(world, CameraPosition.xyz) - ShadowRange.y) * ShadowRange.z + 1.0, 0.0, 1.0);
    return mix(1.0, lit, SunDirection.w * (1.0 - fade));
}

// Clouds drift over land and sea and dim the sun. Their picture repeats, and has come round when the hour is over.
float CloudLight(vec3 world)
{
    return texture(_CloudCoverTex, world.xz / 260.0 + Time.x / 3600.0 * vec2(17.0, -11.0)).r;
}

vec3 Ambient(vec3 normal)
{
    vec3 sky = (AmbientSky - AmbientEquator).rgb * max(normal.y, 0.0);
    vec3 ground = (AmbientGround - AmbientEquator).rgb * max(-normal.y, 0.0);
    return AmbientEquator.rgb + sky + ground;
}

// A matte surface. Shadow is what SunShadow gives, or 1.
vec3 Shade(vec3 albedo, vec3 normal, float shadow)
{
    float facing = dot(normal, SunDirection.xyz);
    // The light wraps a little around the edge, which keeps facets from going flat on the far side.
    float sun = max(facing * 0.88 + 0.12, 0.0) * shadow;
    return albedo * (Ambient(normal) + SunColor.rgb * sun);
}

// Small lights near the ground.
vec3 LampLight(vec3 world, vec3 normal)
{
    float light = 0.0;
    if (_LampColor.a > 0.0 && Haze.z < 0.5)
        for (int i = 0; i < 16 && _Lamps[i].w > 0.0; i++)
        {
            vec3 way = _Lamps[i].xyz - world;
            float near = max(1.0 - dot(way, way) / (_Lamps[i].w * _Lamps[i].w), 0.0);
            near *= near;
            // A wall as near as that takes some of its light on any side.
            light += near * max(dot(normalize(way), normal) * 0.65 + 0.35, 0.8 * near * near * near);
        }
    // Where many shine, it is little brighter than under one: they would burn the ground white.
    float more = max(light - 0.8, 0.0);
    return _LampColor.rgb * (min(light, 0.8) + more / (1.0 + 3.0 * more));
}
#endif

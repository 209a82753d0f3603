// The sun, its shadows, ambient light and lamps, shared by models, terrain and water.
#pragma keywords QUALITY_LOW
#include "View.glsl"
#include "Sky.glsl"

#ifdef FRAGMENT
uniform sampler2DShadow _ShadowMap;
uniform sampler2D _CloudCoverTex;
uniform vec4 _Lamps[16]; // xyz: position, w: range; the first range of 0 ends the list
uniform vec4 _LampColor; // a: 0 while all lamps are off

// The share of sunlight that isn't blocked by shadows: 1 in the sun, 0 in full shadow.
float SunShadow(vec3 world, vec3 normal)
{
    // The flatter the light falls on a surface, the more depth one texel of the map covers, and the farther the point
    // has to be moved out so that the surface doesn't shade itself.
    float facing = clamp(dot(normal, SunDirection.xyz), 0.08, 1.0);
    float steepness = sqrt(1.0 - facing * facing) / facing;
    vec3 at = (WorldToShadow * vec4(world + normal * ShadowRange.w * (1.2 + 1.4 * min(steepness, 6.0)), 1.0)).xyz;
    if (any(lessThan(at.xy, vec2(0.0))) || any(greaterThan(at.xy, vec2(1.0))) || at.z > 1.0)
        return 1.0;
#ifdef QUALITY_LOW
    float lit = texture(_ShadowMap, at);
#else
    // Eight readings on two rings, each smoothed by the graphics card, give a soft edge.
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

// The share of sunlight that passes the clouds, which drift over land and sea. In an hour, when Time.x starts over,
// their texture moves by whole repetitions, so there is no jump.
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

// The light on a matte surface. Shadow is the result of SunShadow, or 1.
vec3 Shade(vec3 albedo, vec3 normal, float shadow)
{
    float facing = dot(normal, SunDirection.xyz);
    // Some sunlight reaches past the edge of the lit side, so that faces turned away still differ from each other.
    float sun = max(facing * 0.88 + 0.12, 0.0) * shadow;
    return albedo * (Ambient(normal) + SunColor.rgb * sun);
}

// The light of the lamps at a place.
vec3 LampLight(vec3 world, vec3 normal)
{
    float light = 0.0;
    if (_LampColor.a > 0.0 && Haze.z < 0.5)
        for (int i = 0; i < 16 && _Lamps[i].w > 0.0; i++)
        {
            vec3 way = _Lamps[i].xyz - world;
            float near = max(1.0 - dot(way, way) / (_Lamps[i].w * _Lamps[i].w), 0.0);
            near *= near;
            // A surface very near a lamp gets some of its light on every side.
            light += near * max(dot(normalize(way), normal) * 0.65 + 0.35, 0.8 * near * near * near);
        }
    // The light of many lamps together is limited, so that it doesn't turn the ground white.
    float more = max(light - 0.8, 0.0);
    return _LampColor.rgb * (min(light, 0.8) + more / (1.0 + 3.0 * more));
}
#endif

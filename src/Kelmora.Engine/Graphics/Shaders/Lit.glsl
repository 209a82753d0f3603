// The shader of models such as buildings, people and trees: vertex colour times tint, with sunlight, haze and fog of
// war.
#pragma keywords TEXTURED CUTOUT
#include "ModelVertex.glsl"
#include "Lighting.glsl"
#include "Ground.glsl"

uniform vec4 _SpecColor; // added to the lit colour, for highlights and flashes
uniform float _LosMode = 1.0; // 0: not darkened by the fog of war
uniform float _Surface = 0.0; // -1: does not stand on the terrain
uniform float _Glow = 0.0; // 1: not darkened by shade or night
uniform float _ReceiveShadows = 1.0;
uniform float _Opacity = 1.0; // below 1: the model fades with the interface page that shows it

#ifdef FRAGMENT
// A threshold for each pixel, evenly spread from 0 to 1. A fading model loses its pixels one by one, and still hides
// what lies behind it.
float GrainAt(vec2 pixel)
{
    return fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715))));
}
#endif

#ifdef FRAGMENT
void main()
{
    vec4 albedo = vColor;
#ifdef TEXTURED
    albedo *= texture(_MainTex, vTexCoord);
#endif
#ifdef CUTOUT
    if (albedo.a < 0.5)
        discard;
#endif
#ifdef BAKED
    if (HasDissolved())
        discard;
#endif
#ifndef DEPTH_ONLY
    if (_Opacity < 1.0 && GrainAt(gl_FragCoord.xy) >= _Opacity)
        discard;
    // A mesh without normals is shaded as flat faces.
    vec3 normal = dot(vNormal, vNormal) > 0.0 ? normalize(gl_FrontFacing ? vNormal : -vNormal) : normalize(cross(dFdy(vWorld), dFdx(vWorld)));
    float shadow = _ReceiveShadows > 0.5 ? SunShadow(vWorld, normal) : 1.0;
    if (_Surface >= 0.0)
        shadow *= CloudLight(vWorld);
    vec3 color = Shade(albedo.rgb, normal, shadow);
#ifdef BAKED
    // Crowds are drawn brighter at night; otherwise even pale clothes would be as dark as the grass.
    color *= 1.0 + 0.4 * Night();
#endif
    color += albedo.rgb * LampLight(vWorld, normal);
    color = mix(color, albedo.rgb, _Glow);
    if (_Surface >= 0.0)
    {
        // Models are a little darker just above the ground on which they stand.
        float above = vWorld.y - GroundHeight(vWorld);
        if (above < -0.6)
            discard;
        color *= 0.78 + 0.22 * clamp(above * 2.0, 0.0, 1.0);
    }
    if (_LosMode > 0.5)
        color = WithFogOfWar(color, vWorld);
#ifdef BAKED
    color = WithHit(color);
#endif
    color = WithHaze(color, vWorld);
    if (_Surface >= 0.0)
        color = WithMist(color, vWorld);
    // The brighter the surface, the less is added, so that the surface keeps its shape and colours.
    Pixel = vec4(color + _SpecColor.rgb * (_SpecColor.a < 1.0 ? 1.0 : 0.33) * (1.0 - 0.8 * clamp(color, 0.0, 1.0)), albedo.a);
#endif
}
#endif

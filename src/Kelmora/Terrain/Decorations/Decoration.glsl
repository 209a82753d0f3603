// Draws small things on the ground, each where PlaceDecorations.glsl has put it. Grass takes the tone of the ground it grows on
// and bends in the wind; stones do neither.
#pragma state cull=none
#include "TerrainGround.glsl"
#include "Lighting.glsl"

uniform float _Grows = 1.0;

#ifdef VERTEX
struct Place
{
    vec3 at;
    uint form;  // turn and size, each in half the bits
};

layout(std430) readonly buffer InstanceBuffer { Place Places[]; };

out vec3 vWorld;
out vec4 vColor;
out float vHeight;
flat out vec3 vRoot;

void main()
{
    Place place = Places[gl_InstanceID];
    vec2 form = unpackUnorm2x16(place.form);
    vec2 turn = vec2(sin(form.x * 6.2831853), cos(form.x * 6.2831853));
    vec3 local = Position * form.y * 2.0;
    vWorld = place.at + vec3(local.x * turn.y + local.z * turn.x, local.y, local.z * turn.y - local.x * turn.x);
    // Gusts run over the land. Their number in an hour is whole, because the time starts anew after an hour.
    float gust = sin(Time.x * 6.2831853 / 3600.0 * 1700.0 + dot(place.at.xz, vec2(0.21, 0.13)));
    vWorld.x += _Grows * local.y * local.y * (0.25 + 0.35 * gust);
    vRoot = place.at;
    vHeight = Position.y;
    vColor = Color;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec4 vColor;
in float vHeight;
flat in vec3 vRoot;
out vec4 Pixel;

void main()
{
#ifndef DEPTH_ONLY
    vec3 facet = normalize(cross(dFdy(vWorld), dFdx(vWorld)));
    vec3 normal = _Grows > 0.5 ? vec3(0.0, 1.0, 0.0) : facet;
    vec3 albedo = vColor.rgb * (_Grows > 0.5 ? FaceTone(vRoot.xz, 0.5) : vec3(1.0));
    float shadow = SunShadow(vWorld, vec3(0.0, 1.0, 0.0)) * CloudLight(vWorld);
    vec3 color = Shade(albedo, normal, shadow) + albedo * LampLight(vWorld, normal);
    // Grass is darker than the ground between the blades, and lighter at their tips.
    color *= 0.80 + 0.45 * clamp(vHeight * 2.0, 0.0, 1.0);
    Pixel = vec4(WithMist(WithHaze(WithFogOfWar(color, vWorld), vWorld), vWorld), 1.0);
#endif
}
#endif

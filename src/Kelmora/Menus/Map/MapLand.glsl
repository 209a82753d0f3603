// Draws the land on a map, seen from above: its surfaces with light from the upper left, under the fog of war.
#include "InterfaceVertex.glsl"
#include "TerrainGround.glsl"

uniform vec4 _XForm;   // the offset on the ground for one image height to the right, and for one up
uniform vec4 _XTrans;  // the middle of the image on the ground

#ifdef FRAGMENT
void main()
{
    if (!InsideMasks())
        discard;
    vec2 place = vTexCoord.xy - 0.5;
    vec2 ground = _XTrans.xy + _XForm.xy * place.x + _XForm.zw * place.y;
    vec3 world = vec3(ground.x, 0.0, ground.y);
    world.y = FaceHeight(ToGrid(world));
    Ground here = GroundAt(world, ToGrid(world));
    vec3 color = here.albedo * (0.75 + 0.5 * max(dot(here.normal, normalize(vec3(-0.6, 0.7, 0.4))), 0.0));
    color = mix(color, vec3(0.16, 0.34, 0.40), smoothstep(SeaLevel + 0.2, SeaLevel - 0.6, world.y));
    vec2 toSide = min(ground, (_TerrainSize.xy - 1.0) * _TerrainScale.xy - ground);
    Pixel = vec4(mix(vColor.rgb, WithFogOfWar(color, world), smoothstep(0.0, 6.0, min(toSide.x, toSide.y))), vColor.a);
}
#endif

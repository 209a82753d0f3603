// The land: tiles lifted to the heights of their cells, in flat faces.
#pragma levels 400 600
#include "TerrainVertex.glsl"
#include "TerrainGround.glsl"
#include "Lighting.glsl"

vec3 TilePlace(ivec2 cell)
{
    return CellPlace(cell, CellTexel(cell));
}

#ifdef FRAGMENT
void main()
{
#ifndef DEPTH_ONLY
    Ground ground = GroundAt(vWorld, vGrid);
    float shadow = SunShadow(vWorld, ground.normal) * CloudLight(vWorld);
    vec3 color = Shade(ground.albedo, ground.normal, shadow);
    color -= ground.albedo * Ambient(ground.normal) * (1.0 - ground.open);
    color += ground.albedo * LampLight(vWorld, ground.normal);

    // Smooth ground reflects the sun, and metal does so in its own colour.
    if (ground.finish.y > 0.0)
    {
        vec3 mirrored = reflect(-ToCamera(vWorld), ground.normal);
        float glance = pow(max(dot(mirrored, SunDirection.xyz), 0.0), exp2(1.0 + 7.0 * ground.finish.y));
        color += SunColor.rgb * shadow * glance * ground.finish.y * mix(vec3(0.5), ground.albedo, ground.finish.x);
    }

    Pixel = vec4(WithMist(WithHaze(WithFogOfWar(color, vWorld), vWorld), vWorld), 1.0);
#endif
}
#endif

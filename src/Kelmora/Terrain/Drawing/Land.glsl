// The land: tiles lifted to the heights of their cells, in flat faces.
#pragma levels 400 600
#include "TerrainGround.glsl"
#include "Lighting.glsl"

#ifdef VERTEX
out vec3 vWorld;
out vec2 vGrid;

void main()
{
    vGrid = ToGrid(WorldPosition(Position));
    ivec2 cell = NearestCell(vGrid);
    vWorld = CellPlace(cell, CellTexel(cell));
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec2 vGrid;
out vec4 Pixel;

void main()
{
#ifndef DEPTH_ONLY
    Ground ground = GroundAt(vWorld, vGrid);
    vec3 color = Shade(ground.albedo, ground.normal, SunShadow(vWorld, ground.normal) * CloudLight(vWorld));
    color -= ground.albedo * Ambient(ground.normal) * (1.0 - ground.open);
    Pixel = vec4(WithMist(WithHaze(WithFogOfWar(color, vWorld), vWorld), vWorld), 1.0);
#endif
}
#endif

// The vertex stage of land and sea. A shader that includes it defines TilePlace, which tells where the vertex of a cell stands, and a fragment
// stage that uses vWorld and vGrid.
#include "TerrainCells.glsl"

vec3 TilePlace(ivec2 cell);

#ifdef VERTEX
out vec3 vWorld;
out vec2 vGrid;

void main()
{
    vGrid = ToGrid(WorldPosition(Position));
    vWorld = TilePlace(NearestCell(vGrid));
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec2 vGrid;
out vec4 Pixel;
#endif

// The vertex stage of all interface shaders. Include this file, and write a fragment stage that uses vColor, vTexCoord,
// vSecondTexCoord and InsideMasks().
#pragma state queue=4000 blend=alpha depth=always write=off cull=none
#include "Vertex.glsl"

uniform sampler2D _MainTex;
uniform vec4 _ClipRect; // left, bottom, right, top in the canvas's space

#ifdef VERTEX
out vec4 vColor;
out vec4 vTexCoord;
out vec4 vSecondTexCoord;
out vec2 vPlace;

void main()
{
    vColor = Color;
    vTexCoord = TexCoord0;
    vSecondTexCoord = TexCoord1;
    vPlace = Position.xy;
    gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0);
}
#endif

#ifdef FRAGMENT
in vec4 vColor;
in vec4 vTexCoord;
in vec4 vSecondTexCoord;
in vec2 vPlace;
out vec4 Pixel;

bool InsideMasks()
{
    return all(greaterThanEqual(vPlace, _ClipRect.xy)) && all(lessThanEqual(vPlace, _ClipRect.zw));
}
#endif

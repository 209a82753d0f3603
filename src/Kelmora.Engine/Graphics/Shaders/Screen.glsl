// The vertex stage of passes that fill a whole texture. Include this file, and write a fragment stage that uses
// vTexCoord and _SourceTex.
#include "Vertex.glsl"

uniform sampler2D _SourceTex;

#ifdef VERTEX
out vec2 vTexCoord;

void main()
{
    vTexCoord = Position.xy * 0.5 + 0.5;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}
#endif

#ifdef FRAGMENT
in vec2 vTexCoord;
out vec4 Pixel;
#endif

// What shaders of models share: include it and write the fragment stage with vWorld, vNormal, vColor and vTexCoord.
#include "Vertex.glsl"

uniform vec4 _Color = vec4(1.0);
uniform sampler2D _MainTex;

#ifdef VERTEX
out vec3 vWorld;
out vec3 vNormal;
out vec4 vColor;
out vec2 vTexCoord;

void main()
{
    vWorld = WorldPosition(Position);
    vNormal = WorldNormal(Normal);
    vColor = Color * _Color;
    vTexCoord = TexCoord0.xy;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec3 vNormal;
in vec4 vColor;
in vec2 vTexCoord;
out vec4 Pixel;
#endif

// Texture times vertex colour times tint, without light: marks, labels, previews.
#pragma keywords HAZE
#pragma state queue=3000 blend=alpha write=off cull=none
#include "Vertex.glsl"
#include "Sky.glsl"

uniform vec4 _Color = vec4(1.0);
uniform sampler2D _MainTex;

#ifdef VERTEX
out vec3 vWorld;
out vec4 vColor;
out vec2 vTexCoord;

void main()
{
    vWorld = WorldPosition(Position);
    vColor = Color * _Color;
    vTexCoord = TexCoord0.xy;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in vec4 vColor;
in vec2 vTexCoord;
out vec4 Pixel;

void main()
{
    Pixel = vColor * texture(_MainTex, vTexCoord);
#ifdef HAZE
    Pixel.rgb = WithHaze(Pixel.rgb, vWorld);
#endif
}
#endif

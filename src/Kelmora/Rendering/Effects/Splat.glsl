// Marks on the ground. Red is the time that a mark still lasts and green is its age, both in tenths of ten seconds.
#pragma state queue=2900 blend=alpha write=off cull=none offset=-2
#include "Vertex.glsl"
#include "Ground.glsl"

uniform sampler2D _MainTex;
uniform float _BaseTime;

#ifdef VERTEX
out vec3 vWorld;
out float vAlpha;
out vec2 vTexCoord;

void main()
{
    const float fade = 0.5;
    float left = Color.r * 10.0 - SecondsSince(_BaseTime);
    vAlpha = clamp(left / fade, 0.0, 1.0);
    vec3 place = Position;
    place.y = max(place.y, GroundHeight(place)) + 0.04;
    vWorld = place;
    vTexCoord = TexCoord0.xy;
    gl_Position = ViewProjection * vec4(vWorld, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vWorld;
in float vAlpha;
in vec2 vTexCoord;
out vec4 Pixel;

void main()
{
    vec4 color = texture(_MainTex, vTexCoord);
    vec3 lit = color.rgb * (AmbientSky.rgb * 0.6 + AmbientEquator.rgb * 0.4 + SunColor.rgb * 0.75);
    Pixel = vec4(WithHaze(WithFogOfWar(lit, vWorld), vWorld), color.a * vAlpha);
}
#endif

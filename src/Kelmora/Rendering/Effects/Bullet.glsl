// The trails of bullets. The vertices hold the start, the direction and the age of their bullet, from which their place follows.
#pragma state queue=3000 blend=alpha write=off cull=none
#include "Vertex.glsl"
#include "Sky.glsl"

uniform sampler2D _MainTex;
uniform float _BaseTime;
uniform float _StretchTime;  // the length of a trail, in seconds of flight
uniform float _Width = 0.25;

#ifdef VERTEX
out vec3 vWorld;
out vec4 vColor;
out vec2 vTexCoord;

void main()
{
    float age = TexCoord1.z + SecondsSince(_BaseTime);
    float flown = clamp(age - (1.0 - TexCoord1.x) * _StretchTime, 0.0, TexCoord1.w);
    vec3 place = Position + Normal * flown;
    vec3 side = cross(Normal, ToCamera(place));
    vWorld = place + (dot(side, side) > 0.0001 ? normalize(side) : CameraRight.xyz) * (TexCoord1.y - 0.5) * _Width;
    // A colour of middle grey leaves the texture as it is.
    vColor = vec4(Color.rgb * 2.0, Color.a);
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
    Pixel.rgb = WithHaze(Pixel.rgb, vWorld);
}
#endif

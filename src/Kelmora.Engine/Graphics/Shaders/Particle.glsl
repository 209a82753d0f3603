// Particles: flat shapes around points. With _Glow at 1, they are as bright at night as by day.
#pragma state queue=3000 blend=alpha write=off cull=none
#include "Vertex.glsl"
#include "Lighting.glsl"
#include "Ground.glsl"

uniform float _Facing; // 0: faces the camera; 2: also points along its movement; other values: as the mesh has it
uniform float _Glow = 1.0;
uniform sampler2D _MainTex;

#ifdef VERTEX
out vec3 vWorld;
out vec4 vColor;
out vec2 vTexCoord;

void main()
{
    vec3 right = CameraRight.xyz;
    vec3 up = CameraUp.xyz;
    if (_Facing == 2.0 && dot(Normal, Normal) > 0.0)
    {
        up = normalize(Normal);
        vec3 side = cross(up, ToCamera(WorldPosition(Position)));
        right = dot(side, side) > 0.0001 ? normalize(side) : right;
    }
    vWorld = WorldPosition(Position) + right * TexCoord1.x + up * TexCoord1.y;
    vColor = Color;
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
    vec4 color = vColor * texture(_MainTex, vTexCoord);
    // Particles have no normals, so they get the light that falls on the ground around them.
    vec3 lit = color.rgb * (AmbientSky.rgb * 0.6 + AmbientEquator.rgb * 0.4 + SunColor.rgb * 0.75 + LampLight(vWorld, vec3(0.0, 1.0, 0.0)));
    Pixel = vec4(WithHaze(mix(WithFogOfWar(lit, vWorld), color.rgb, _Glow), vWorld), color.a);
}
#endif

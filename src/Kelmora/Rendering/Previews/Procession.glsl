// Baked figures in the interface. Each blends two frames, and fades with the page.
#include "Vertex.glsl"
#include "Lighting.glsl"

uniform vec4 _CanvasColor = vec4(1.0);

#ifdef VERTEX
uniform sampler2D _AnimationTex;
uniform vec4 _PosRangeMin;
uniform vec4 _PosRangeMax;
uniform vec4 _RotRangeMin;
uniform vec4 _RotRangeMax;
uniform vec4 _ZombieData[256];    // the columns of both frames, and the share of the second

out vec3 vNormal;
out vec4 vColor;

vec3 Blended(float row, vec3 low, vec3 high)
{
    vec4 data = _ZombieData[gl_InstanceID];
    vec3 share = mix(textureLod(_AnimationTex, vec2(data.x, row), 0.0).xyz, textureLod(_AnimationTex, vec2(data.y, row), 0.0).xyz, data.z);
    return mix(low, high, share);
}

void main()
{
    vec3 turn = Blended(TexCoord1.y, _RotRangeMin.xyz, _RotRangeMax.xyz);
    float angle = length(turn) * 3.14159265;
    vec3 position = Position, normal = Normal;
    if (angle > 0.0001)
    {
        vec3 axis = normalize(turn);
        float s = sin(angle), c = cos(angle);
        position = position * c + cross(axis, position) * s + axis * dot(axis, position) * (1.0 - c);
        normal = normal * c + cross(axis, normal) * s + axis * dot(axis, normal) * (1.0 - c);
    }
    position += Blended(TexCoord1.x, _PosRangeMin.xyz, _PosRangeMax.xyz);
    vNormal = WorldNormal(normal);
    vColor = Color;
    gl_Position = ViewProjection * vec4(WorldPosition(position), 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 vNormal;
in vec4 vColor;
out vec4 Pixel;

void main()
{
    Pixel = vec4(Shade(vColor.rgb, normalize(vNormal), 1.0), 1.0) * _CanvasColor;
}
#endif

// Figures of an animation bundle. The texture has two rows for the position and rotation of each bone, and a column for each
// frame. For a crowd, _ZombieData has the frame of each figure, the seconds since it was hit, and how much of it is still
// visible.

#ifdef VERTEX
uniform sampler2D _AnimationTex;
uniform vec4 _PosRangeMin;
uniform vec4 _PosRangeMax;
uniform vec4 _RotRangeMin;
uniform vec4 _RotRangeMax;
uniform float _FrameIndex = -1.0;
uniform vec4 _ZombieData[256];

uniform vec4 _Dyes[6];

flat out vec2 vState;

void PoseBaked(inout vec3 position, inout vec3 normal, inout vec4 color)
{
    // The matrix of a figure in a crowd carries its random number, in the row that is otherwise constant.
    int luck = int(LocalToWorld[1].w * 4096.0);
    int dye = int(TexCoord0.x + 0.5);
    if (dye > 0 && luck > 0)
        color.rgb *= _Dyes[(dye - 1) * 3 + (luck / (dye == 1 ? 1 : 3)) % 3].rgb;

    vec4 data = _FrameIndex >= 0.0 ? vec4(_FrameIndex, 1000.0, 1.0, 0.0) : _ZombieData[gl_InstanceID];
    vState = vec2(exp(-data.y * 14.0), data.z);
    vec3 place = mix(_PosRangeMin.xyz, _PosRangeMax.xyz, textureLod(_AnimationTex, vec2(data.x, TexCoord1.x), 0.0).xyz);
    vec3 turn = mix(_RotRangeMin.xyz, _RotRangeMax.xyz, textureLod(_AnimationTex, vec2(data.x, TexCoord1.y), 0.0).xyz);
    float angle = length(turn) * 3.14159265;
    if (angle > 0.0001)
    {
        vec3 axis = normalize(turn);
        float s = sin(angle), c = cos(angle);
        position = position * c + cross(axis, position) * s + axis * dot(axis, position) * (1.0 - c);
        normal = normal * c + cross(axis, normal) * s + axis * dot(axis, normal) * (1.0 - c);
    }
    position += place;
    // A hit pushes the body back a little.
    float blow = data.y < 0.2 ? sin(data.y * 15.7) * 0.14 : 0.0;
    position.z -= max(position.y - 0.4, 0.0) * blow;
    if (luck > 0)
        position *= 0.94 + 0.12 * fract(float(luck) * 0.618);
}
#endif

#ifdef FRAGMENT
flat in vec2 vState;

// Whether a pixel of a disappearing figure is left out already.
bool HasDissolved()
{
    return vState.y < 1.0 && fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715)))) >= vState.y;
}

vec3 WithHit(vec3 color)
{
    return mix(color, vec3(1.0, 0.96, 0.88), vState.x * 0.75);
}
#endif

// The glow around bright parts of the picture. The picture is made smaller step by step, and the steps are then blended again.
#pragma state depth=always write=off cull=none
#pragma state pass=6 blend=add
#include "Vertex.glsl"

// These passes read the smaller steps only at the vertices of a coarse mesh.
#define IS_GRID (PASS == 3 || PASS == 4 || PASS == 6)

#if !IS_GRID
#include "Screen.glsl"
#endif

uniform sampler2D _BlendSrc0;    // the smaller steps, blended
uniform sampler2D _BlendSrc1;    // the next larger step
uniform float _Threshold;
uniform float _Intensity;
uniform float _BlendCount;       // the number of blended steps so far

vec3 Soft(sampler2D picture, vec2 at)
{
    vec2 step = 0.75 / vec2(textureSize(picture, 0));
    return (textureLod(picture, at + step, 0.0).rgb + textureLod(picture, at - step, 0.0).rgb
        + textureLod(picture, at + vec2(step.x, -step.y), 0.0).rgb + textureLod(picture, at + vec2(-step.x, step.y), 0.0).rgb) * 0.25;
}

#if IS_GRID && defined(VERTEX)
out vec2 vTexCoord;
out vec3 vGlow;

void main()
{
    vTexCoord = Position.xy;
    vGlow = Soft(_BlendSrc0, vTexCoord);
    gl_Position = vec4(vTexCoord * 2.0 - 1.0, 0.0, 1.0);
}
#endif

#ifdef FRAGMENT
#if IS_GRID
in vec2 vTexCoord;
in vec3 vGlow;
out vec4 Pixel;
#else
vec3 Spread(vec2 along)
{
    vec2 step = along / vec2(textureSize(_SourceTex, 0));
    return (texture(_SourceTex, vTexCoord + step).rgb + texture(_SourceTex, vTexCoord - step).rgb) * 0.5;
}
#endif

void main()
{
    vec3 color;
#if PASS == 0
    color = texture(_SourceTex, vTexCoord).rgb;
    float most = max(color.r, max(color.g, color.b));
    color *= max(most - _Threshold, 0.0) / max((1.0 - _Threshold) * most, 0.001);
#elif PASS == 1
    color = Spread(vec2(1.0, 0.0));
#elif PASS == 2
    color = Spread(vec2(0.0, 1.0));
#elif PASS == 5
    color = mix(texture(_SourceTex, vTexCoord).rgb, Soft(_BlendSrc0, vTexCoord), 1.0 - 1.0 / _BlendCount);
#elif PASS == 6
    // The smallest glow is weakened, because it would only blur the lamp itself.
    color = (texture(_BlendSrc1, vTexCoord).rgb * 0.2 + vGlow * _BlendCount) * _Intensity;
#else
    color = mix(texture(_BlendSrc1, vTexCoord).rgb, vGlow, 1.0 - 1.0 / _BlendCount);
#endif
    Pixel = vec4(color, 1.0);
}
#endif

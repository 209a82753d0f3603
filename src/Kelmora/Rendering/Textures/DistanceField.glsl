// Finds the distance of each pixel to the border of a mask. Each pixel stores the nearest place inside the mask (red, green) and
// outside (blue, alpha), and looks for a nearer one in neighbours at ever shorter distances. 0 stands for no place.
#pragma keywords FIRSTPASS
#pragma state depth=always write=off cull=none
#include "Screen.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _Channel;
uniform float _Spread;
uniform float _GradientSize;    // pixels from black to white; 20 when it is not set

vec2 Size() { return vec2(textureSize(_MainTex, 0)); }

// The squared distance, in pixels.
float DistanceTo(vec2 place)
{
    vec2 way = (place - vTexCoord) * Size();
    return place == vec2(0.0) ? 1e9 : dot(way, way);
}

void main()
{
    ivec2 here = ivec2(gl_FragCoord.xy);
#if PASS == 1
    vec4 nearest = texelFetch(_MainTex, here, 0);
    Pixel = texelFetch(_SourceTex, here, 0);
    bool isInside = Pixel[int(_Channel)] >= 0.5;

    // The border lies half way between the last pixel of one side and the first of the other.
    float toBorder = sqrt(DistanceTo(isInside ? nearest.ba : nearest.rg)) - 0.5;
    Pixel[int(_Channel)] = 0.5 + (isInside ? toBorder : -toBorder) / (_GradientSize > 0.0 ? _GradientSize : 20.0);
#elif defined(FIRSTPASS)
    bool isInside = texelFetch(_MainTex, here, 0)[int(_Channel)] >= 0.5;
    Pixel = isInside ? vec4(vTexCoord, 0.0, 0.0) : vec4(0.0, 0.0, vTexCoord);
#else
    Pixel = texelFetch(_MainTex, here, 0);
    vec2 best = vec2(DistanceTo(Pixel.rg), DistanceTo(Pixel.ba));
    ivec2 last = textureSize(_MainTex, 0) - 1;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
        {
            ivec2 there = here + ivec2(x, y) * int(_Spread);
            if (there != clamp(there, ivec2(0), last))
                continue;
            vec4 other = texelFetch(_MainTex, there, 0);
            vec2 way = vec2(DistanceTo(other.rg), DistanceTo(other.ba));
            if (way.x < best.x) { best.x = way.x; Pixel.rg = other.rg; }
            if (way.y < best.y) { best.y = way.y; Pixel.ba = other.ba; }
        }
#endif
}
#endif

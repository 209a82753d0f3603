#pragma state depth=always write=off cull=none
#include "Screen.glsl"

#ifdef FRAGMENT
void main()
{
    Pixel = texture(_SourceTex, vTexCoord);
}
#endif

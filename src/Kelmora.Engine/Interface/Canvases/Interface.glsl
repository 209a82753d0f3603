// Texture times colour, within the masks: all that the interface draws unless it is given a material.
#include "InterfaceVertex.glsl"

#ifdef FRAGMENT
void main()
{
    if (!InsideMasks())
        discard;
    Pixel = vColor * texture(_MainTex, vTexCoord.xy);
}
#endif

// The shader of all graphics without a material of their own: texture times colour, inside the masks.
#include "InterfaceVertex.glsl"

#ifdef FRAGMENT
void main()
{
    if (!InsideMasks())
        discard;
    Pixel = vColor * texture(_MainTex, vTexCoord.xy);
}
#endif

// Texture times vertex colour times tint, without light: marks, labels, previews.
#pragma keywords HAZE
#pragma state queue=3000 blend=alpha write=off cull=none
#include "ModelVertex.glsl"
#include "Sky.glsl"

#ifdef FRAGMENT
void main()
{
    Pixel = vColor * texture(_MainTex, vTexCoord);
#ifdef HAZE
    Pixel.rgb = WithHaze(Pixel.rgb, vWorld);
#endif
}
#endif

// Texture times vertex colour times tint, without any light, for marks, labels and previews.
#pragma keywords HAZE
#pragma state queue=3000 blend=alpha write=off cull=none
#include "ModelVertex.glsl"
#include "Sky.glsl"

uniform float _Opacity = 1.0; // below 1: fades with the interface page that shows it

#ifdef FRAGMENT
void main()
{
    Pixel = vColor * texture(_MainTex, vTexCoord);
    Pixel.a *= _Opacity;
#ifdef HAZE
    Pixel.rgb = WithHaze(Pixel.rgb, vWorld);
#endif
}
#endif

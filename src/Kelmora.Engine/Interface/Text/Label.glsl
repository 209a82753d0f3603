// Text in the world that is seen through everything.
#pragma state queue=3200 blend=alpha depth=always write=off cull=none
#include "ModelVertex.glsl"

#ifdef FRAGMENT
void main()
{
    Pixel = vColor * texture(_MainTex, vTexCoord);
}
#endif

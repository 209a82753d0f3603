// Hides what lies behind the mesh, without drawing a colour. It has to be drawn before everything else.
#pragma state queue=0 color=off cull=none
#include "ModelVertex.glsl"

#ifdef FRAGMENT
void main()
{
    Pixel = vec4(0.0);
}
#endif

// Hides what lies behind it without being seen itself: drawn before all else.
#pragma state queue=0 color=off cull=none
#include "ModelVertex.glsl"

#ifdef FRAGMENT
void main()
{
    Pixel = vec4(0.0);
}
#endif

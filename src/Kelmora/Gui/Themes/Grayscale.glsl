// Draws a picture in grey. The red of the graphic's colour is the share of the picture's own colour that is left.
#include "InterfaceVertex.glsl"

uniform vec4 _Color;

#ifdef FRAGMENT
void main()
{
    if (!InsideMasks())
        discard;
    vec4 picture = texture(_MainTex, vTexCoord.xy) * _Color;
    vec3 grey = vec3(0.5 * dot(picture.rgb, vec3(0.3, 0.59, 0.11)));
    Pixel = vec4(mix(grey, picture.rgb, vColor.r), picture.a * vColor.a);
}
#endif

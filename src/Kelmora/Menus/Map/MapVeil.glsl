// Covers the land on a map, so that its edges fade into the dark. Land that was never seen is a little darker than the fog makes
// it.
#include "InterfaceVertex.glsl"

uniform vec4 _XForm;   // the offset on the ground for one image height to the right, and for one up
uniform vec4 _XTrans;  // the middle of the image on the ground
uniform vec4 _TerrainSize;
uniform vec4 _TerrainInvSize;
uniform vec4 _TerrainScale;
uniform sampler2D _LosTexture;

#ifdef FRAGMENT
void main()
{
    if (!InsideMasks())
        discard;
    vec2 place = vTexCoord.xy - 0.5;
    vec2 ground = _XTrans.xy + _XForm.xy * place.x + _XForm.zw * place.y;
    vec2 end = (_TerrainSize.xy - 1.0) * _TerrainScale.xy;
    vec2 toSide = min(ground, end - ground);
    // A wide fade with round corners, so that the land has no visible edge.
    const float Fade = 40.0;
    float land = smoothstep(0.0, Fade, Fade - length(max(Fade - toSide, 0.0)));
    float known = texture(_LosTexture, (ground * _TerrainScale.zw + vec2(0.25, 0.5)) * _TerrainInvSize.xy).r;
    Pixel = vec4(vColor.rgb, vColor.a * (1.0 - land * mix(0.88, 1.0, known)));
}
#endif

// The hologram of an unfinished building: a blue ghost that fills from the floor up as the building is built.
#pragma state queue=3000 blend=alpha write=on cull=back
#include "ModelVertex.glsl"

uniform float _Progress = 0.0;
uniform vec4 _RangeY = vec4(0.0, 1.0, 0.0, 0.0);   // from the floor to the roof, in the world

#ifdef FRAGMENT
void main()
{
    float height = (vWorld.y - _RangeY.x) / max(_RangeY.y - _RangeY.x, 0.01);
    float filled = smoothstep(0.015, -0.015, height - _Progress);
    float edge = smoothstep(0.05, 0.0, abs(height - _Progress)) * step(0.001, _Progress);
    float light = 0.75 + 0.25 * normalize(vNormal).y;
    float grey = dot(vColor.rgb, vec3(0.3, 0.59, 0.11));
    vec3 ghost = mix(vec3(0.23, 0.65, 0.85), vec3(0.79, 0.95, 1.0), grey * 0.6) * light;
    // Thin lines climb the building, to show that it is being worked on.
    float lines = smoothstep(0.75, 1.0, sin(vWorld.y * 22.0 - Time.x * 5.0));
    vec3 color = mix(ghost * 0.85, mix(ghost, vColor.rgb, 0.35), filled) + vec3(0.5, 0.75, 0.9) * edge + lines * 0.08;
    Pixel = vec4(color, mix(0.34 + lines * 0.16, 0.9, max(filled, edge)));
}
#endif

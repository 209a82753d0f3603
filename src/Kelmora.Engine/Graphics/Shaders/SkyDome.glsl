// Fills what nothing else covered. Drawn as one triangle over the whole view.
#pragma state depth=nearer write=off cull=none
#include "Vertex.glsl"
#include "Ground.glsl"

uniform mat4 _ClipToWorld;

#ifdef VERTEX
out vec3 vDirection;

void main()
{
    gl_Position = vec4(Position.xy, 1.0, 1.0);
    vec4 far = _ClipToWorld * gl_Position;
    vec4 near = _ClipToWorld * vec4(Position.xy, -1.0, 1.0);
    vDirection = far.xyz / far.w - near.xyz / near.w;
}
#endif

#ifdef FRAGMENT
in vec3 vDirection;
out vec4 Pixel;

// Beyond its border the land goes on as it ends: where that is sea, as deep sea.
vec3 WithFarSea(vec3 color, vec3 direction)
{
    const float level = -2.0;
    if (_TerrainSize.x <= 0.0 || direction.y > -0.001)
        return color;
    vec3 place = CameraPosition.xyz + direction * ((CameraPosition.y - level) / -direction.y);
    vec3 border = vec3(clamp(place.xz, vec2(2.0), (_TerrainSize.xy - 2.0) * _TerrainScale.xy), 0.0).xzy;
    // Toward the horizon mist and sea are one.
    float sea = max(smoothstep(level, level - 1.0, GroundHeight(border)), smoothstep(0.3, 0.06, -direction.y));
    // Far out nobody can tell where it ends and the sky begins.
    return mix(color, mix(SkyColor(vec3(direction.x, 0.0, direction.z)), WithHaze(FarSea(place), place), smoothstep(-0.02, 0.09, -direction.y)), sea);
}

void main()
{
    // A little noise, or the slow change of colour shows as steps.
    float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    Pixel = vec4(WithFarSea(SkyColor(normalize(vDirection)), normalize(vDirection)) + noise / 255.0, 1.0);
}
#endif

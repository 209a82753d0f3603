// The colour of the sky in a direction. The haze has the same colour, so that far land fades into the sky.
#include "View.glsl"

vec3 SkyColor(vec3 direction)
{
    float height = max(direction.y, 0.0);
    vec3 color = mix(SkyHorizon.rgb, SkyTop.rgb, 1.0 - pow(1.0 - height, 3.0));
    // Below the horizon, the sky has the colour of distant land.
    color = mix(color, SkyHorizon.rgb * vec3(0.56, 0.64, 0.64), smoothstep(0.0, 0.4, -direction.y));
    float glow = max(dot(direction, SunDirection.xyz), 0.0);
    return color + SunColor.rgb * (0.10 * pow(glow, 6.0) + 0.16 * pow(glow, 48.0));
}

vec3 WithHaze(vec3 color, vec3 world)
{
    // The haze depends on the distance along the ground, so land below a high camera is as clear as near a low one.
    vec2 way = world.xz - CameraPosition.xz;
    float far = length(way) * Haze.x;
    // The steeper the camera looks down, the thinner the haze.
    float steep = abs(world.y - CameraPosition.y) / max(distance(world, CameraPosition.xyz), 0.01);
    float amount = Haze.y * (1.0 - exp2(-far * far)) * (1.0 - steep * steep) * (1.0 - CameraPosition.w);
    return mix(color, SkyColor(normalize(vec3(way, length(way) * 0.03).xzy)), amount);
}

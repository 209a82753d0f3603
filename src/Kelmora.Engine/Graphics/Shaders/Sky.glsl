// The colour of the sky in a direction; haze takes it too, so that far land melts into it.
#include "View.glsl"

vec3 SkyColor(vec3 direction)
{
    float height = max(direction.y, 0.0);
    vec3 color = mix(SkyHorizon.rgb, SkyTop.rgb, 1.0 - pow(1.0 - height, 3.0));
    float glow = max(dot(direction, SunDirection.xyz), 0.0);
    return color + SunColor.rgb * (0.10 * pow(glow, 6.0) + 0.16 * pow(glow, 48.0));
}

vec3 WithHaze(vec3 color, vec3 world)
{
    float far = distance(world, CameraPosition.xyz) * Haze.x;
    float amount = Haze.y * (1.0 - exp2(-far * far)) * (1.0 - CameraPosition.w);
    return mix(color, SkyColor(normalize((world - CameraPosition.xyz) * vec3(1.0, 0.25, 1.0))), amount);
}

// What every shader knows about the camera, the hour and the weather.
layout(std140) uniform View
{
    mat4 ViewProjection;
    mat4 WorldToCamera;
    mat4 Projection;
    mat4 WorldToShadow;
    vec4 CameraPosition;  // w: 1 for an orthographic camera
    vec4 CameraRight;
    vec4 CameraUp;
    vec4 CameraForward;
    vec4 ViewRect;        // pixels: x, y, width, height
    vec4 Time;            // seconds within the hour: game time, real time, this frame's game time
    vec4 SunDirection;    // towards the sun; w: strength of its shadows
    vec4 SunColor;
    vec4 AmbientSky;
    vec4 AmbientEquator;
    vec4 AmbientGround;
    vec4 SkyTop;
    vec4 SkyHorizon;
    vec4 Haze;            // x: 1 / distance of the half; y: the most of it; z: 1 where the lamps of the world don't reach
    vec4 ShadowRange;     // x: size of a shadow texel, 0 to 1; y: where shadows end; z: 1 / length of their fading; w: a texel in the world
};

vec3 ToCamera(vec3 world)
{
    return CameraPosition.w > 0.5 ? -CameraForward.xyz : normalize(CameraPosition.xyz - world);
}

// The age of a stamp of game time, right also across the hour.
float SecondsSince(float stamp)
{
    float age = Time.x - stamp;
    return age < -1800.0 ? age + 3600.0 : age;
}

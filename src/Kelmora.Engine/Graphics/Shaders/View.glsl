// The values of the camera, the light and the time that every shader can read.
layout(std140) uniform View
{
    mat4 ViewProjection;
    mat4 WorldToCamera;
    mat4 Projection;
    mat4 WorldToShadow;
    vec4 CameraPosition; // w: 1 for an orthographic camera
    vec4 CameraRight;
    vec4 CameraUp;
    vec4 CameraForward;
    vec4 ViewRect;        // pixels: x, y, width, height
    vec4 Time;            // seconds within the hour: game time, real time, this frame's game time
    vec4 SunDirection; // points towards the sun; w: strength of the shadows
    vec4 SunColor;
    vec4 AmbientSky;
    vec4 AmbientEquator;
    vec4 AmbientGround;
    vec4 SkyTop;
    vec4 SkyHorizon;
    vec4 Haze; // x: 1 / distance of half the haze; y: greatest amount; z: 1 where the world's lamps don't shine
    vec4 ShadowRange; // x: texel size of the shadow map, 0 to 1; y: distance where shadows end; z: 1 / length of their fading; w: texel size in the world
};

vec3 ToCamera(vec3 world)
{
    return CameraPosition.w > 0.5 ? -CameraForward.xyz : normalize(CameraPosition.xyz - world);
}

// The seconds since a value of Time.x, correct also when a new hour has begun since.
float SecondsSince(float stamp)
{
    float age = Time.x - stamp;
    return age < -1800.0 ? age + 3600.0 : age;
}

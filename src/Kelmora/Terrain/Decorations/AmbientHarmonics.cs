using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>The light from all around, for shaders that read it as spherical harmonics of the second order.</summary>
internal static class AmbientHarmonics
{
    private static readonly PropertyId[] LinearIds = ["ambient_SHAr", "ambient_SHAg", "ambient_SHAb"];
    private static readonly PropertyId[] SquareIds = ["ambient_SHBr", "ambient_SHBg", "ambient_SHBb"];
    private static readonly PropertyId LastId = "ambient_SHC";

    public static void Write(Atmosphere light)
    {
        // Sky, horizon and ground differ along the vertical alone: the rest of the nine numbers is 0.
        Vector4 sky = light.AmbientSky.Vector, equator = light.AmbientEquator.Vector, ground = light.AmbientGround.Vector;
        var bend = 15 / 32f * (sky + ground - 2 * equator);
        var middle = equator + (sky + ground - 2 * equator) / 4;
        var rise = (sky - ground) / 2;
        for (var i = 0; i < 3; i++)
        {
            var sixth = -bend[i] / 6;
            ShaderGlobals.SetVector(LinearIds[i], new(0, rise[i], 0, middle[i] - sixth));
            ShaderGlobals.SetVector(SquareIds[i], new(0, sixth, 0, 0));
        }
        // The shader expects blue before green.
        ShaderGlobals.SetVector(LastId, new(-bend.X / 2, -bend.Z / 2, -bend.Y / 2, 1));
    }
}

using Kelmora.Mathematics;
using TypeCell = Kelmora.Terrain.HTerrainSystem.HeightData.TypeCell;

namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>How the picture of the ground lies on painted cells.</summary>
    public enum RotationModes
    {
        /// <summary>The rotation that is set for the kind of ground.</summary>
        None = 0,

        /// <summary>In the direction that the edit faces.</summary>
        SelfOrientation = 1,
        StaticOrientation = 2,

        /// <summary>Patches of cells share a rotation.</summary>
        RandomizeRotation = 3,
    }

    public static void ApplyCellOrientation(int x, int y, ref TypeCell cell, int rotation, RotationModes mode)
    {
        switch (mode)
        {
            case RotationModes.SelfOrientation:
                cell.SetRotation((byte)rotation);
                break;
            case RotationModes.StaticOrientation:
                cell.SetRotation(0);
                break;
            case RotationModes.RandomizeRotation:
                cell.SetRotation(GetPatchTurn(x, y));
                break;
        }
    }

    /// <summary>The rotation of the edit's own forward direction, or -1 when it is not used.</summary>
    private protected int GetRotation(bool isUsed) =>
        isUsed ? HTerrainMaps.GetRotation(new Vector2(Transform.Forward.X, Transform.Forward.Z)) : -1;

    private static byte GetPatchTurn(int x, int y)
    {
        var patch = CoherentNoise.Generator.Voronoi.GetVoronoiPosition2D(x * 0.3f, y * 0.3f, 1);
        var mixed = unchecked(
            BitConverter.SingleToUInt32Bits(patch.Y) * 2908068253u - BitConverter.SingleToUInt32Bits(patch.X) * 96849275u - 589475007u);
        mixed ^= mixed << 3;
        mixed ^= mixed >> 5;
        return unchecked((byte)((int)mixed * -61));
    }
}

using System.Runtime.InteropServices;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    public partial struct HeightData
    {
        /// <summary>The height of a cell in 32nds of a metre.</summary>
        public struct HeightCell
        {
            public short Height;

            public readonly float FloatHeight => Height * 0.03125f;
        }

        /// <summary>The cliffs around a cell.</summary>
        [StructLayout(LayoutKind.Sequential, Pack = 1)]
        public struct CliffCell
        {
            /// <summary>The cliffs toward neighbours that were drawn on this cell.</summary>
            public PointH.Directions.Mask MaskTop;

            /// <summary>All cliffs that touch this cell, from either side.</summary>
            public PointH.Directions.Mask Mask;

            /// <summary>How far the cell's vertex is moved, in 127ths of a cell.</summary>
            public Point2B Offset;

            /// <summary>The weight of the offsets blended into the cell so far.</summary>
            public byte OffsetC;

            /// <summary>How far the cell's vertex is moved, in cells.</summary>
            public readonly Vector2 OffsetF => (Vector2)Offset / 127f;
        }

        /// <summary>The ground of a cell.</summary>
        [StructLayout(LayoutKind.Sequential, Pack = 1)]
        public struct TypeCell
        {
            /// <summary>The index of the kind of ground in its table.</summary>
            public byte Id;
            public TypeFlags Flags;
            public byte Intensity;

            /// <summary>The rotation of the ground's picture; 256 is a full turn.</summary>
            public byte Rotation;

            public void SetType(byte id, byte intensity) =>
                this = new TypeCell { Id = id, Intensity = intensity };

            public void SetRotation(byte rotation)
            {
                Rotation = rotation;
                Flags = TypeFlags.ManualRotation;
            }

            public readonly bool HasFlag(TypeFlags flag) => (Flags & flag) != 0;
        }

        [Flags]
        public enum TypeFlags : byte
        {
            None = 0,

            /// <summary>The cell has its own <see cref="TypeCell.Rotation"/>, in place of that of its kind of ground.</summary>
            ManualRotation = 1,
        }
    }
}

using System.Runtime.InteropServices;

namespace Kelmora.Terrain;

public partial class HTerrainSystem
{
    public partial struct NavData
    {
        /// <summary>Whether units can walk over a cell, and how far the next blocked one is.</summary>
        [StructLayout(LayoutKind.Sequential, Pack = 1)]
        public struct Cell
        {
            /// <summary>A cell with nothing in the way.</summary>
            public static Cell Free => new() { Data = MaxDistance };

            /// <summary>How many reasons block the cell.</summary>
            public sbyte ObstacleCount;

            /// <summary>The distance in the lower five bits, the direction in the upper three.</summary>
            public byte Data;

            public readonly bool IsObstacle => ObstacleCount > 0;

            /// <summary>How many cells away the next blocked one is, up to <see cref="MaxDistance"/>.</summary>
            public readonly int Distance => Data & MaxDistance;

            /// <summary>The direction that led here from the neighbour that is nearer to it.</summary>
            public readonly int DistDir => Data >> 5;

            /// <returns>True when the cell became blocked or free.</returns>
            public bool MarkObstacle(int delta)
            {
                var wasObstacle = IsObstacle;
                ObstacleCount = (sbyte)(ObstacleCount + delta);
                return IsObstacle != wasObstacle;
            }

            public override readonly string ToString() => $"{(IsObstacle ? "O" : "")} {Data}";
        }
    }
}

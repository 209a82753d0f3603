namespace Kelmora.Terrain;

public static partial class HTerrainMaps
{
    /// <summary>A sweep between the neighbours, which visits every half column between two of its steps.</summary>
    public struct AOGeneratorComplex : IJobBatch
    {
        public NativeArray<byte> hpixels;
        public HTerrainSystem.HeightData heightmap;
        public float factor;

        /// <summary>In half columns and rows; the longer part comes first once initialised.</summary>
        public Int2 step;

        private Int2 size;
        private float stepD;
        private bool flipXY;
        private bool flipX;
        private bool flipY;
        private int iyS;
        private int iyE;

        public readonly int YCount => iyE - iyS;

        public void Initialise()
        {
            factor *= 0.5f;
            stepD = new Vector2(0.5f * step.X, TriAspect * step.Y).Length() * heightmap.Scale.ToFloat();
            size = new Int2(2 * heightmap.Width, heightmap.Height);
            flipXY = Math.Abs(step.Y) >= Math.Abs(step.X);
            if (flipXY)
            {
                step = new Int2(step.Y, step.X);
                size = new Int2(size.Y, size.X);
            }

            flipX = step.X < 0;
            flipY = step.Y < 0;
            step = new Int2(Math.Abs(step.X), Math.Abs(step.Y));
            iyS = step.Y >= 1 ? -(size.X * step.Y / step.X) : 0;
            iyE = size.Y;
        }

        public readonly void Execute(int start, int count)
        {
            var horizon = new Horizon();
            for (int line = iyS + start; line < iyS + start + count; line++)
                Sweep(horizon, line);
        }

        private readonly void Sweep(Horizon horizon, int line)
        {
            horizon.Begin();
            int steps = size.X / step.X, firstX = 0, firstY = line;
            if (line < 0)
            {
                int skipped = -line / step.Y;
                firstX = skipped * step.X;
                firstY = line + skipped * step.Y;
                steps -= skipped;
            }

            if (step.Y != 0)
                steps = Math.Min(steps, (size.Y - firstY) / step.Y);

            for (int i = 0; i < steps * step.X; i++)
            {
                int x = firstX + i;
                int y = firstY + i / step.X * step.Y;
                x = flipX ? size.X - 1 - x : x;
                y = flipY ? size.Y - 1 - y : y;
                var (column, row) = flipXY ? (y, x) : (x, y);
                int index = row * heightmap.Width + (column - (row & 1)) / 2;
                horizon.Darken(
                    ref hpixels[index], (float)i / step.X * stepD, heightmap.HeightCells[index].FloatHeight, factor);
            }
        }
    }
}

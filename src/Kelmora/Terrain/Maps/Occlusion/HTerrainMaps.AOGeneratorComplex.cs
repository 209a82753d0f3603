/*
 * Walks straight lines over the cells and lets each cell lose light to the horizon behind it.
 * Initialise turns any direction into one that runs forward along its longer part, and YCount,
 * Execute and Sweep rely on what it stores, so it has to run first, and just once. Execute takes
 * line numbers from zero, and Sweep follows each line, maps its points back to cells and hands
 * them to one reused Horizon.
 */
namespace Kelmora.Terrain;

public static partial class HTerrainMaps
{
    /// <summary>A sweep in a direction between two neighbours, which visits every half column between two of its steps.</summary>
    public struct AOGeneratorComplex : IJobBatch
    {
        public NativeArray<byte> hpixels;
        public HTerrainSystem.HeightData heightmap;
        public float factor;

        /// <summary>The way of one step in half columns and rows. After <see cref="Initialise"/> the longer part comes first.</summary>
        public Int2 step;

        private Int2 _size;
        private float _stepD;
        private bool _flipXY;
        private bool _flipX;
        private bool _flipY;
        private int _iyS;
        private int _iyE;

        public readonly int YCount => _iyE - _iyS;

        public void Initialise()
        {
            // A cell spans two half columns and is usually visited in both, so a visit takes half.
            // A second call would halve this again.
            factor *= 0.5f;
            // Needs the step as given, because after the swap below X may count rows.
            _stepD = new Vector2(0.5f * step.X, TriAspect * step.Y).Length() * heightmap.Scale.ToFloat();
            _size = new Int2(2 * heightmap.Width, heightmap.Height);
            _flipXY = Math.Abs(step.Y) >= Math.Abs(step.X);
            if (_flipXY)
            {
                step = new Int2(step.Y, step.X);
                _size = new Int2(_size.Y, _size.X);
            }

            _flipX = step.X < 0;
            _flipY = step.Y < 0;
            step = new Int2(Math.Abs(step.X), Math.Abs(step.Y));
            // Slanted lines also start before the first row, to fill the corner: size 20 and step
            // (3, 1) begin at line -6.
            _iyS = step.Y >= 1 ? -(_size.X * step.Y / step.X) : 0;
            _iyE = _size.Y;
        }

        public readonly void Execute(int start, int count)
        {
            var horizon = new Horizon();
            for (var line = _iyS + start; line < _iyS + start + count; line++)
                Sweep(horizon, line);
        }

        private readonly void Sweep(Horizon horizon, int line)
        {
            horizon.Begin();
            int steps = _size.X / step.X, firstX = 0, firstY = line;
            if (line < 0)
            {
                // Jumps to where the line enters: line -4 with step (3, 1) starts at x 12, y 0,
                // with four steps fewer.
                var skipped = -line / step.Y;
                firstX = skipped * step.X;
                firstY = line + skipped * step.Y;
                steps -= skipped;
            }

            if (step.Y != 0)
                steps = Math.Min(steps, (_size.Y - firstY) / step.Y);

            for (var i = 0; i < steps * step.X; i++)
            {
                var x = firstX + i;
                var y = firstY + i / step.X * step.Y;
                // Undoes Initialise in reverse order: mirror first, then swap.
                x = _flipX ? _size.X - 1 - x : x;
                y = _flipY ? _size.Y - 1 - y : y;
                var (column, row) = _flipXY ? (y, x) : (x, y);
                var index = row * heightmap.Width + (column - (row & 1)) / 2;
                horizon.Darken(
                    ref hpixels[index], (float)i / step.X * _stepD, heightmap.HeightCells[index].FloatHeight, factor);
            }
        }
    }
}

namespace Kelmora.Engine.Interface;

/// <summary>
/// Finds free places for rectangles in a square, each as low as possible. Everything above a line of steps is free, so
/// the room beside a large picture can still be used for letters.
/// </summary>
internal sealed class AtlasRoom
{
    private readonly record struct Step(int X, int Y, int Width);

    private readonly int _size;
    private readonly List<Step> _steps = [];

    /// <param name="bottom">The number of rows at the bottom that are already taken.</param>
    public AtlasRoom(int size, int bottom)
    {
        _size = size;
        _steps.Add(new(0, bottom, size));
    }

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        x = 0;
        y = _size;
        var first = -1;
        for (var i = 0; i < _steps.Count && _steps[i].X + width <= _size; i++)
            if (FindFloor(i, width) is var floor && floor < y)
                (first, x, y) = (i, _steps[i].X, floor);
        if (first < 0 || y + height > _size)
            return false;
        Cover(first, new(x, y + height, width));
        return true;
    }

    private int FindFloor(int first, int width)
    {
        var floor = 0;
        for (var i = first; width > 0; width -= _steps[i++].Width)
            floor = Math.Max(floor, _steps[i].Y);
        return floor;
    }

    private void Cover(int first, Step step)
    {
        var end = step.X + step.Width;
        while (first < _steps.Count && _steps[first].X + _steps[first].Width <= end)
            _steps.RemoveAt(first);
        if (first < _steps.Count && _steps[first].X < end)
            _steps[first] = new(end, _steps[first].Y, _steps[first].X + _steps[first].Width - end);
        _steps.Insert(first, step);
    }
}

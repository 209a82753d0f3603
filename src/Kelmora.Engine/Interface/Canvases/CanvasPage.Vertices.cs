/*
 * Writes the vertices of one graphic after another into arrays that the whole page shares, and
 * skips graphics whose vertices are still there from the previous build. Build resets
 * _vertexCount, then Add calls Place for each graphic in visiting order and reads the bounds that
 * it leaves in graphic.Place. Fill sends the arrays to the mesh at the end.
 */
namespace Kelmora.Engine.Interface;

partial class CanvasPage
{
    private void Place(Graphic graphic, GraphicMesh mesh, in Matrix matrix, Color tint)
    {
        // Up to 16 vertices are rounded up to a multiple of 4, more to a multiple of 32: 5 take 8,
        // 20 take 32.
        var count = mesh.VertexCount;
        // Each graphic gets some spare room, so that the vertices after it stay in place when a number gets another
        // digit.
        var room = count <= 16 ? (count + 3) & ~3 : (count + 31) & ~31;
        var start = _vertexCount;
        _vertexCount += room;
        Grow(_vertexCount);
        var hasSecond = !mesh.SecondTexCoords.IsEmpty;
        _hasSecondTexCoords |= hasSecond;

        ref var place = ref graphic.Place;
        var version = graphic.RectTransform.PlacementVersion;
        // A graphic that missed a build, or now starts elsewhere, can't rely on its old range, as
        // others may have written there.
        var isKept = place.Page == this && place.Build == _build - 1 && place.Start == start && place.Room == room;
        if (isKept && !place.IsWritten && place.PlacementVersion == version && place.Tint == tint)
        {
            // Without this, the next build would find an old number and compute the vertices
            // again.
            place.Build = _build;
            return;
        }
        place = new GraphicPlace { Page = this, Build = _build, Start = start, Room = room, PlacementVersion = version, Tint = tint };
        PlaceCount++;

        var positions = _positions.AsSpan(start, count);
        MovePositions(graphic, mesh.Positions, positions, matrix);
        var min = new Vector2(float.PositiveInfinity);
        var max = new Vector2(float.NegativeInfinity);
        foreach (var position in positions)
        {
            min = Vector2.Min(min, position.AsVector2());
            max = Vector2.Max(max, position.AsVector2());
        }
        place.Min = min;
        place.Max = max;

        if (tint == Color.White)
            mesh.Colors.CopyTo(_colors.AsSpan(start));
        else
            for (var i = 0; i < count; i++)
                _colors[start + i] = mesh.Colors[i] * tint;

        if (graphic.Texture is null && graphic.Material is null)
            _texCoords.AsSpan(start, count).Fill(new(Atlas.White, 0, 0));
        else
            mesh.TexCoords.CopyTo(_texCoords.AsSpan(start));
        // The range may still hold another graphic's values, and they are sent if any graphic has
        // second coordinates.
        if (hasSecond)
            mesh.SecondTexCoords.CopyTo(_secondTexCoords.AsSpan(start));
        else
            _secondTexCoords.AsSpan(start, count).Clear();
    }

    private void MovePositions(Graphic graphic, ReadOnlySpan<Vector3> from, Span<Vector3> to, in Matrix matrix)
    {
        for (var i = 0; i < from.Length; i++)
            to[i] = matrix.Point(from[i]);

        var scale = canvas.ScaleFactor;
        var isUpright = MathF.Abs(matrix.AxisX.Y) + MathF.Abs(matrix.AxisX.Z) + MathF.Abs(matrix.AxisY.X) + MathF.Abs(matrix.AxisY.Z) < 1e-4f;
        // A rotated graphic, or one whose scale differs from its PixelScale, keeps its exact
        // positions.
        if (!isUpright || MathF.Abs(matrix.AxisX.X * scale - graphic.PixelScale) > 1e-3f || MathF.Abs(matrix.AxisY.Y * scale - graphic.PixelScale) > 1e-3f)
            return;
        switch (graphic.Alignment)
        {
            case PixelAlignment.Corner:
                var rect = graphic.RectTransform.Rect;
                var corner = matrix.Point(new(rect.XMin, rect.YMax, 0)).AsVector2();
                // One shift for all vertices keeps the shape; PixelAlignment.Vertices rounds each
                // by itself, which can change the size slightly.
                var shift = new Vector3(ToPixel(corner, scale) - corner, 0);
                foreach (ref var point in to)
                    point += shift;
                break;
            case PixelAlignment.Vertices:
                foreach (ref var point in to)
                    point = new(ToPixel(point.AsVector2(), scale), point.Z);
                break;
        }
    }

    /// <summary>Moves a point to the nearest corner of a pixel.</summary>
    private Vector2 ToPixel(Vector2 point, float scale)
    {
        // With scale 2 and middle 400, 10.3 becomes 420.6, then 421, and returns as 10.5.
        var pixel = point * scale + _middle;
        // Not rounded at exactly one half, so that two neighbours with a common edge round it the same way.
        pixel = new(MathF.Floor(pixel.X + 0.501f), MathF.Floor(pixel.Y + 0.501f));
        return (pixel - _middle) / scale;
    }

    private void Grow(int count)
    {
        if (_positions.Length >= count)
            return;
        // At least doubles, so that growth is rare. Resizing keeps the contents, which skipped
        // graphics need.
        var length = Math.Max(count, Math.Max(1024, _positions.Length * 2));
        Array.Resize(ref _positions, length);
        Array.Resize(ref _colors, length);
        Array.Resize(ref _texCoords, length);
        Array.Resize(ref _secondTexCoords, length);
    }
}

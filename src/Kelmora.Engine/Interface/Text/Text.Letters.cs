using System.Runtime.InteropServices;

namespace Kelmora.Engine.Interface;

partial class Text
{
    /// <summary>
    /// True while the text still contains a placeholder in double braces. Such a text isn't shown: a page may appear
    /// one frame before its values are filled in.
    /// </summary>
    private bool IsUnfilled => _source.AsSpan(0, _length).IndexOf("{{") >= 0;

    protected override void FillMesh(GraphicMesh mesh)
    {
        if (IsUnfilled)
            return;
        // A change of colour alone doesn't mark the text as changed, so it is checked here.
        _isRead &= _readColor == Color;
        var rect = RectTransform.Rect;
        Arrange(rect.Size);
        var scale = PixelScale;
        var letters = CollectionsMarshal.AsSpan(_letters);
        var top = (rect.Height - _height) * (1 - Anchor.Y);
        for (var number = 0; number < _lines.Count; number++)
        {
            var line = _lines[number];
            var start = MathF.Round((LineStart(rect, line) - rect.XMin) * scale);
            var baseline = MathF.Round((top + line.Ascent) * scale);
            top += line.Height;
            for (var i = line.Start; i < line.End; i++)
            {
                ref readonly var letter = ref letters[i];
                if (letter.IsBlank)
                    continue;
                var x = start + letter.X * scale;
                if (letter.Icon is not null)
                    AddIcon(mesh, rect, letter, MathF.Round(x), baseline, scale);
                else
                    AddLetter(mesh, rect, letter, x, baseline, scale);
            }
            if (number == _lines.Count - 1 && _ellipsis is { } end)
                AddLetter(mesh, rect, end, start + end.X * scale, baseline, scale);
        }
    }

    private static void AddLetter(GraphicMesh mesh, Rect rect, in Letter letter, float x, float baseline, float scale)
    {
        // The largest size in pixels at which letters are drawn. Larger ones are rare, and are enlarged from this size.
        const float largest = 256;
        if (letter.Form.Face is null)
        {
            mesh.AddQuad(new Rect(rect.XMin + x / scale, rect.YMax - baseline / scale, 0, 0), default, letter.Color);
            return;
        }
        var size = letter.Size * scale;
        var shrink = MathF.Min(largest / size, 1);
        var quarters = (int)MathF.Round(x * shrink * 4);
        var part = Rasters.Find(letter.Form.Face, letter.Form.Glyph, Math.Max((int)MathF.Round(size * shrink * 4), 1), quarters & 3);
        var unit = 1 / (scale * shrink);
        mesh.AddQuad(new Rect(
            rect.XMin + ((quarters >> 2) + part.Left) * unit, rect.YMax + (part.Bottom - baseline * shrink) * unit,
            part.Width * unit, part.Height * unit), part.TexRect, letter.Color);
    }

    private static void AddIcon(GraphicMesh mesh, Rect rect, in Letter letter, float x, float baseline, float scale)
    {
        var (height, below) = Markup.IconPlace(letter.Form.Face);
        var pixels = new Vector2(MathF.Max(MathF.Round(letter.Width * scale), 1), MathF.Max(MathF.Round(height * letter.Size * scale), 1));
        var bottom = baseline + MathF.Round(below * letter.Size * scale);
        var tex = Rasters.Find(letter.Icon!, (int)pixels.X, (int)pixels.Y).TexRect;
        mesh.AddQuad(new Rect(rect.XMin + x / scale, rect.YMax - bottom / scale, pixels.X / scale, pixels.Y / scale), tex, letter.Color);
    }

    private float LineStart(Rect rect, in TextLine line) => rect.XMin + (rect.Width - line.Width) * Anchor.X;
}

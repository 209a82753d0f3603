using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIDialogueTemplate
{
    /// <summary>The letters of a text as they are at rest, and when each of them appears.</summary>
    private sealed class TextAnimCache
    {
        private const int Corners = 4;
        private const float LongShown = 1000;
        private const float DropHeight = 30;

        private static readonly Easing.EBubble Bubble = Easing.BubbleIn(1);

        private readonly Text _text;
        private readonly AnimationOptions _options;
        private readonly string _parsedText;
        private readonly float[] _charDelays;
        private Vector3[] _vertices = [];
        private Color32[] _colours = [];
        private int _filling = -1;

        public TextAnimCache(Text text, in AnimationOptions options)
        {
            _text = text;
            _options = options;
            _parsedText = text.PlainText;
            // A page may have covered the same line while it was typed. Its letters would still be as they were then.
            text.MarkMesh();
            _charDelays = new float[_parsedText.Length];
            var time = options.Delay;
            for (var i = 0; i < _charDelays.Length; i++)
            {
                _charDelays[i] = time;
                time += UIDialogue.Delays.Default.GetDelayAt(_parsedText, i) * options.Rate / 10;
            }
        }

        public float LastStart => _charDelays.Length > 0 ? _charDelays[^1] : 0;

        /// <summary>The index of the newest letter; -1 before the first.</summary>
        public int NewestCharacter { get; private set; } = -1;

        public bool HasNewCharacter { get; private set; }
        public bool HasNewWord { get; private set; }

        /// <summary>True when all letters are in place, so that the mesh needs no more changes.</summary>
        private bool _isAtRest;

        public void Animate(float time)
        {
            HasNewCharacter = false;
            HasNewWord = false;
            if (!_text.IsAlive())
                return;
            var mesh = _text.Mesh;
            if (_filling != _text.FillNumber)
            {
                // The text was laid out again, perhaps in another size.
                _filling = _text.FillNumber;
                _isAtRest = false;
                Keep(mesh.Positions, ref _vertices);
                Keep(mesh.Colors, ref _colours);
            }
            if (_isAtRest)
                return;
            _isAtRest = time - LastStart > 1;
            var letter = 0;
            for (var i = 0; i < _parsedText.Length; i++)
            {
                var c = _parsedText[i];
                var age = _isAtRest ? LongShown : time - _charDelays[i];
                if (age > 0)
                    NewestCharacter = i;
                if (char.IsWhiteSpace(c) || char.IsControl(c))
                    continue;
                if (age >= 0 && age < UIDialogue.DeltaTime)
                {
                    HasNewCharacter = true;
                    HasNewWord |= i == 0 || char.IsWhiteSpace(_parsedText[i - 1]);
                }
                if ((letter + 1) * Corners > _vertices.Length)
                    break;
                Pose(mesh, letter++ * Corners, age);
            }
            for (; (letter + 1) * Corners <= _vertices.Length; letter++)
                Pose(mesh, letter * Corners, LongShown);
            _text.MarkWritten();
        }

        private static void Keep<T>(ReadOnlySpan<T> from, ref T[] into)
        {
            if (into.Length != from.Length)
                into = new T[from.Length];
            from.CopyTo(into);
        }

        private void Pose(GraphicMesh mesh, int first, float age)
        {
            var places = mesh.Positions.Slice(first, Corners);
            var rest = _vertices.AsSpan(first, Corners);
            if (_options.Type == AnimationOptions.Types.Typewriter)
            {
                var shown = age > 0.1f ? 1 : Scalar.Clamp01(age / 0.04f);
                for (var i = 0; i < Corners; i++)
                    mesh.Colors[first + i] = _colours[first + i] with { A = (byte)(_colours[first + i].A * shown) };
                return;
            }
            var center = (rest[0] + rest[1] + rest[2] + rest[3]) / Corners;
            var size = age >= 1 ? 1 : age <= 0 ? 0 : Bubble.Evaluate(age);
            for (var i = 0; i < Corners; i++)
                places[i] = _options.Type == AnimationOptions.Types.Size ? center + Scalar.Clamp01(size) * (rest[i] - center)
                    : size > 0 ? rest[i] + new Vector3(0, (1 - size) * DropHeight, 0)
                    : center;
        }
    }
}

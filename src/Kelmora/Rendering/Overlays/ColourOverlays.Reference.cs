namespace Kelmora.Rendering;

public sealed partial class ColourOverlays
{
    /// <summary>Ends a layer. Once used it is empty, and so it is from the start when nobody made it.</summary>
    public struct Reference : IDisposable
    {
        private int _indexHint;

        internal Reference(ColourOverlays overlays, int id, int index)
        {
            Overlays = overlays;
            Id = id;
            _indexHint = index;
        }

        public ColourOverlays? Overlays { get; private set; }
        public int Id { get; }

        public readonly bool IsValid => Overlays is not null;

        /// <summary>The layer itself, while it lasts.</summary>
        public Instance Instance
        {
            get => Overlays!._instances[RequireIndex()];
            set => Overlays!._instances[RequireIndex()] = value;
        }

        /// <summary>How much of the layer shows, 0 to 1; -1 once it is gone.</summary>
        public float Activation => IsValid && RequireIndex() >= 0 ? GetActivation(Instance) : -1;

        /// <summary>The layer's place among the others; -1 once it is gone.</summary>
        public int RequireIndex()
        {
            if (Overlays is null)
                return -1;
            var layers = Overlays._instances;
            if ((uint)_indexHint < (uint)layers.Count && layers[_indexHint].Id == Id)
                return _indexHint;
            _indexHint = layers.Count - 1;
            while (_indexHint >= 0 && layers[_indexHint].Id != Id)
                _indexHint--;
            return _indexHint;
        }

        /// <summary>Lets the layer hold a little longer and then fade out.</summary>
        public void End(float delay)
        {
            if (RequireIndex() >= 0)
            {
                var layer = Instance;
                Instance = layer with { EndTime = MathF.Min(layer.EndTime, Clock.Time + delay + layer.OutFade) };
            }
            Overlays = null;
        }

        /// <summary>Takes the layer away at once.</summary>
        public void Dispose()
        {
            Overlays?.Remove(RequireIndex());
            Overlays = null;
        }
    }
}

namespace Kelmora.Rendering;

public sealed partial class ColourOverlays
{
    /// <summary>A reference that can end a layer. It is empty after that, and when it was never set.</summary>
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

        /// <summary>The layer, while it exists.</summary>
        public Instance Instance
        {
            get => Overlays!._instances[RequireIndex()];
            set => Overlays!._instances[RequireIndex()] = value;
        }

        /// <summary>How visible the layer is, from 0 to 1; -1 once it is gone.</summary>
        public float Activation => IsValid && RequireIndex() >= 0 ? GetActivation(Instance) : -1;

        /// <summary>The index of the layer; -1 once it is gone.</summary>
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

        /// <summary>Lets the layer stay for some more seconds, and then fade out.</summary>
        public void End(float delay)
        {
            if (RequireIndex() >= 0)
            {
                var layer = Instance;
                Instance = layer with { EndTime = MathF.Min(layer.EndTime, Clock.Time + delay + layer.OutFade) };
            }
            Overlays = null;
        }

        /// <summary>Removes the layer at once.</summary>
        public void Dispose()
        {
            Overlays?.Remove(RequireIndex());
            Overlays = null;
        }
    }
}

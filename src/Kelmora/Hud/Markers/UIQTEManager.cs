using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>A prompt for each <see cref="IQuickTimeEvent"/> that waits for the player.</summary>
public sealed class UIQTEManager : Component
{
    /// <summary>Copied for each one.</summary>
    public UIQTE? Template;

    private readonly List<Instance> _instances = [];

    public sealed class Instance(IQuickTimeEvent qte, MonoEntity source)
    {
        public IQuickTimeEvent QTE => qte;
        public MonoEntity Source => source;
        public UIQTE? Visuals { get; internal set; }

        /// <summary>Up to 1.</summary>
        public float Progress { get; internal set; }

        public bool IsComplete => Progress >= 1;
    }

    public void RegisterEvent(IQuickTimeEvent qte, MonoEntity source, bool enable)
    {
        if (enable)
        {
            var instance = new Instance(qte, source) { Visuals = Template?.Instantiate(Template.Transform.Parent, enable: false) };
            instance.Visuals?.Initialise(instance);
            _instances.Add(instance);
            return;
        }
        var last = _instances.FindLastIndex(instance => ReferenceEquals(instance.QTE, qte) && ReferenceEquals(instance.Source, source));
        if (last < 0)
            return;
        _instances[last].Visuals?.End();
        _instances.RemoveAt(last);
    }

    /// <summary>The event hears of its end once.</summary>
    public static void IncrementProgress(Instance instance, float amount)
    {
        if (instance.IsComplete)
            return;
        instance.Progress += amount;
        if (instance.IsComplete)
            instance.QTE.NotifyAction(instance.Source);
    }
}

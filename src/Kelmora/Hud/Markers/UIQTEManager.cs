using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>Shows a prompt for each <see cref="IQuickTimeEvent"/> that waits for the player.</summary>
public sealed class UIQTEManager : Component
{
    /// <summary>The template of a prompt.</summary>
    public UIQTE? Template;

    private readonly List<Instance> _instances = [];

    public sealed class Instance(IQuickTimeEvent qte, MonoEntity source)
    {
        public IQuickTimeEvent QTE => qte;
        public MonoEntity Source => source;
        public UIQTE? Visuals { get; internal set; }

        /// <summary>The progress, which is complete at 1.</summary>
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

    /// <summary>Adds to the progress of an event. The event is told once, when it is complete.</summary>
    public static void IncrementProgress(Instance instance, float amount)
    {
        if (instance.IsComplete)
            return;
        instance.Progress += amount;
        if (instance.IsComplete)
            instance.QTE.NotifyAction(instance.Source);
    }
}

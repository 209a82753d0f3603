using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Lets listeners show a dialogue before a wave, and hold the wave back until then. Not used yet.</summary>
public sealed class DialogueCues : Component
{
    private readonly List<IWaveListener> _waveListeners = [];

    public interface IWaveListener
    {
        /// <summary>Called before a wave. True when the listener has handled the cue, so that no other is asked.</summary>
        bool NotifyDlgCue(BaseSegment segment, int level, ref DlgContext context);
    }

    public record struct DlgContext(bool AllowExecute)
    {
        public static DlgContext Default => new(true);
    }

    public void RegisterWaveListener(IWaveListener listener, bool enable) => _waveListeners.AddRemove(listener, enable);

    /// <summary>Asks the listeners whether a wave may begin.</summary>
    public bool BeginWave(BaseSegment segment, int level)
    {
        var context = DlgContext.Default;
        // Listeners may remove themselves while they are called.
        foreach (var listener in _waveListeners.ToArray())
            if (listener.NotifyDlgCue(segment, level, ref context))
                break;
        return context.AllowExecute;
    }
}

using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Lets somebody say something before a wave, and hold it back until that is said. Nobody asks it yet.</summary>
public sealed class DialogueCues : Component
{
    private readonly List<IWaveListener> _waveListeners = [];

    public interface IWaveListener
    {
        /// <summary>True when it took the cue: nobody else is asked.</summary>
        bool NotifyDlgCue(BaseSegment segment, int level, ref DlgContext context);
    }

    public record struct DlgContext(bool AllowExecute)
    {
        public static DlgContext Default => new(true);
    }

    public void RegisterWaveListener(IWaveListener listener, bool enable) => _waveListeners.AddRemove(listener, enable);

    /// <summary>Whether the wave may begin.</summary>
    public bool BeginWave(BaseSegment segment, int level)
    {
        var context = DlgContext.Default;
        // Some leave when they have heard it.
        foreach (var listener in _waveListeners.ToArray())
            if (listener.NotifyDlgCue(segment, level, ref context))
                break;
        return context.AllowExecute;
    }
}

namespace Kelmora.Engine.Sound;

/// <summary>Tells when the loudspeakers have to be opened anew although the system doesn't report them as gone.</summary>
/// <param name="opened">The outputs that were listed before the loudspeakers were opened.</param>
internal sealed class OutputWatch(OutputWatch.Outputs opened)
{
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(2);

    private readonly Outputs _opened = opened;
    private Outputs _last = opened;

    /// <summary>The listed outputs. Each new one gets a higher number than all before it, so this differs for any two lists.</summary>
    public readonly record struct Outputs(int Count, uint Oldest, uint Newest);

    /// <summary>Called once a second.</summary>
    /// <param name="silence">How long the loudspeakers haven't fetched any sound although they should.</param>
    public bool AreLost(Outputs listed, TimeSpan silence)
    {
        // While the list changes, SDL may go on with an output that it has just freed, and crash.
        var isSteady = listed == _last;
        _last = listed;
        // While one of the outputs from when they were opened is left, the system itself moves the sound to where the player wants it.
        return isSteady && (listed.Oldest > _opened.Newest || silence > LongestSilence);
    }
}

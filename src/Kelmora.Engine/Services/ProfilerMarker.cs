using System.Diagnostics.Tracing;

namespace Kelmora.Engine;

/// <summary>
/// A named piece of work whose duration is shown by the usual .NET profilers: <c>using (marker.Sample()) ...</c>. Costs
/// next to nothing while no profiler is attached. Can be used from any thread.
/// </summary>
public sealed class ProfilerMarker(string name)
{
    public string Name { get; } = name;

    public Running Sample()
    {
        var isHeard = ProfilerEvents.Source.IsEnabled();
        if (isHeard)
            ProfilerEvents.Source.SampleStart(Name);
        return new Running(isHeard ? Name : null);
    }

    /// <summary>A measurement that ends when it is disposed.</summary>
    public readonly struct Running(string? name) : IDisposable
    {
        public void Dispose()
        {
            if (name is not null)
                ProfilerEvents.Source.SampleStop(name);
        }
    }
}

[EventSource(Name = "Kelmora")]
internal sealed class ProfilerEvents : EventSource
{
    public static readonly ProfilerEvents Source = new();

    [Event(1)]
    public void SampleStart(string name) => WriteEvent(1, name);

    [Event(2)]
    public void SampleStop(string name) => WriteEvent(2, name);
}

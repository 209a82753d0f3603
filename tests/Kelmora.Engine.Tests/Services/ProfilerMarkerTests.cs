using System.Diagnostics.Tracing;

namespace Kelmora.Engine.Tests;

public class ProfilerMarkerTests
{
    private sealed class Profiler : EventListener
    {
        public readonly List<string> Heard = [];

        protected override void OnEventSourceCreated(EventSource source)
        {
            if (source.Name == "Kelmora")
                EnableEvents(source, EventLevel.Verbose);
        }

        protected override void OnEventWritten(EventWrittenEventArgs told)
        {
            if (told.EventSource.Name == "Kelmora")
                Heard.Add($"{told.EventName} {told.Payload?[0]}");
        }
    }

    [Fact]
    public void A_profiler_is_told_where_a_sample_begins_and_ends()
    {
        var marker = new ProfilerMarker("Commit");
        marker.Sample().Dispose();
        using var profiler = new Profiler();
        using (marker.Sample())
            profiler.Heard.Add("work");
        Assert.Equal(["SampleStart Commit", "work", "SampleStop Commit"], profiler.Heard);
    }
}

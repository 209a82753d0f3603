/*
 * Checks that the log writes a repeated message to the error stream once but tells listeners each
 * time, and that it survives a stream that cannot be written. Both tests exchange Console.Error,
 * which belongs to the whole process, and restore it in a finally block.
 */
using System.IO;

namespace Kelmora.Engine.Tests;

public class LogTests
{
    [Fact]
    public void An_error_in_every_frame_is_written_once_and_reported_to_listeners_each_time()
    {
        var console = Console.Error;
        using var written = new StringWriter();
        using var heard = new LogRecorder();
        heard.Expect("[LOAD]");
        Console.SetError(written);
        try
        {
            for (var frame = 0; frame < 50; frame++)
            {
                Log.Error("[LOAD] no harbour");
                Log.Warning("[LOAD] no bridge");
            }
            Log.Error("[LOAD] no road");
        }
        finally
        {
            Console.SetError(console);
        }
        Assert.Equal("[LOAD] no harbour, [LOAD] no bridge, [LOAD] no road, ", written.ToString().ReplaceLineEndings(", "));
        // 50 frames with two messages each, and one more at the end.
        Assert.Equal(101, heard.Lines.Count);
    }

    [Fact]
    public void A_full_disk_behind_the_terminal_does_not_stop_the_program()
    {
        // This device refuses each write as if the disk were full; systems without it skip the
        // test.
        if (!File.Exists("/dev/full")) return;
        var console = Console.Error;
        using var heard = new LogRecorder();
        // With no buffer and AutoFlush the write fails inside Log.Warning, not at some later
        // flush.
        var full = new StreamWriter(new FileStream("/dev/full", FileMode.Open, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0)) { AutoFlush = true };
        Console.SetError(full);
        try { Log.Warning("[LOAD] no ferry"); }
        finally { Console.SetError(console); }
        Assert.Single(heard.Lines);
    }
}

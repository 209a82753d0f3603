using System.IO;

namespace Kelmora.Engine.Tests;

public class LogTests
{
    [Fact]
    public void What_fails_in_every_frame_is_written_once_and_heard_each_time()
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
        Assert.Equal(101, heard.Lines.Count);
    }
}

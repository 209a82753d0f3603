using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Tests.ScriptingV2;

public sealed class RoutineReferenceTests : IDisposable
{
    private readonly MultiLang.RegionIds _region = MultiLang.RegionId;

    public void Dispose() => MultiLang.RegionId = _region;

    [Fact]
    public void A_script_is_read_in_the_language_of_the_run_or_else_in_English()
    {
        Texts.Add("en/test/greeting", "Print(\"hello\");");
        Texts.Add("de/test/greeting", "Print(\"hallo\");");
        Texts.Add("en/test/farewell", "Print(\"goodbye\");");
        MultiLang.RegionId = MultiLang.RegionIds.German;

        Assert.Contains("hallo", new RoutineReference("test/greeting").RequireAsset());
        Assert.Contains("goodbye", new RoutineReference("test/farewell").RequireAsset());
    }

    [Fact]
    public void A_script_is_compiled_once_and_a_missing_one_reported_once()
    {
        using var log = new LogRecorder();
        Texts.Add("en/test/greeting", "Print(\"hello\");");
        var found = new RoutineReference("test/greeting");
        var missing = new RoutineReference("test/missing");

        Assert.Same(found.Require(), found.Require());
        Assert.Null(missing.Require());
        Assert.Null(missing.Require());
        Assert.Equal(["Could not find test/missing"], log.Errors);
    }
}

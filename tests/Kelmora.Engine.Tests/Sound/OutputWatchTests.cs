using Kelmora.Engine.Sound;

namespace Kelmora.Engine.Tests.Sound;

public class OutputWatchTests
{
    private readonly OutputWatch _watch = new(new(1, 15, 15));

    [Fact]
    public void An_output_that_came_back_is_opened_once_the_list_is_steady()
    {
        Assert.False(Look(15));
        Assert.False(Look(23));
        Assert.False(_watch.AreLost(default, default));
        Assert.False(_watch.AreLost(default, default));
        Assert.False(Look(27));
        Assert.True(Look(27));
    }

    [Fact]
    public void Loudspeakers_that_fetch_nothing_are_opened_anew_but_not_while_the_list_changes()
    {
        Assert.False(Look(15, silence: 1.5));
        Assert.True(Look(15, silence: 2.5));
        Assert.False(Look(23, silence: 3.5));
    }

    /// <summary>The player may have chosen that output for the game.</summary>
    [Fact]
    public void Loudspeakers_are_kept_while_other_outputs_come_and_go()
    {
        foreach (var newest in (uint[])[15, 23, 23, 27, 27])
            Assert.False(_watch.AreLost(new(newest == 15 ? 1 : 2, 15, newest), default));
    }

    private bool Look(uint output, double silence = 0) => _watch.AreLost(new(1, output, output), TimeSpan.FromSeconds(silence));
}

/*
 * Checks how BusyChannel.Default ranks presentations by importance and lets waiting ones go on. A
 * Busy occupies the channel until it is disposed, and a BusyReference asks whether anything more
 * important is in the way. The default channel is shared, so each test releases what it
 * registered.
 */
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class BusyTests : TestWorld
{
    [Fact]
    public void The_most_important_presentation_holds_back_the_others()
    {
        var (dialog, conversation) = (new BusyReference { Importance = 70 }, new BusyReference { Importance = 30 });
        var first = conversation.CreateBusy();
        var second = conversation.CreateBusy();
        var box = dialog.CreateBusy();
        // A presentation is ready when nothing more important is busy, even while it is busy
        // itself. IsNoContest is stricter: a busy one of equal importance already makes it false.
        Assert.Equal((true, false, false), (dialog.IsReady, dialog.IsNoContest, conversation.IsReady));

        first.Dispose();
        // The second Dispose must not count. Otherwise it would also release the other
        // conversation, which is still expected to be busy below.
        first.Dispose();
        Assert.Equal(70, BusyChannel.Default.CurrentBusyId);
        Assert.Equal(0, conversation.GetTimeSinceReady());

        box.Dispose();
        Step(1, 0.1);
        Assert.Equal((true, false), (conversation.IsReady, conversation.IsNoContest));
        // Importance 50 was held back by the dialog until 0.1 seconds ago, 20 is still held back
        // by the remaining conversation at 30, and 80 was never held back.
        Assert.Equal(0.1f, new BusyReference { Importance = 50 }.GetTimeSinceReady(), 5);
        Assert.Equal(0, new BusyReference { Importance = 20 }.GetTimeSinceReady());
        Assert.Equal(float.MaxValue, new BusyReference { Importance = 80 }.GetTimeSinceReady());

        second.Dispose();
        using (var none = new Busy(0))
            Assert.False(none.IsValid);
        // Taking out an id that was never registered leaves the channel free.
        BusyChannel.Default.Register(99, false);
        Assert.Equal(0, BusyChannel.Default.CurrentBusyId);
    }

    [Fact]
    public void A_wait_goes_on_in_the_first_free_frame_also_after_its_scene_was_closed()
    {
        var reference = new BusyReference { Importance = 10 };
        var shown = 0;
        async Task Show()
        {
            await reference;
            shown++;
        }

        // With a free channel the await does not suspend, so the first Show has already counted
        // when it returns.
        Assert.True(Show().IsCompletedSuccessfully);

        var busy = new Busy(Busy.Id_Sequence);
        var waiting = Show();
        Step();
        // The wait must not depend on this scene; it stays held for three more frames and then
        // ends one frame after the Busy is disposed.
        Scenes.Unload(Scene);
        Step(3);
        Assert.Equal(1, shown);

        busy.Dispose();
        Step();
        Assert.Equal(2, shown);
        Assert.True(waiting.IsCompletedSuccessfully);
    }
}

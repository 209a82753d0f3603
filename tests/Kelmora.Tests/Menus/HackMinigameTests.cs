using Kelmora.Menus;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Menus;

public sealed class HackMinigameTests : IDisposable
{
    private const double Long = 40;

    private readonly AuthoredGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>A player who follows the colours can go on for ever; one who does nothing has lost at the first change, and can read his score.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_game_goes_on_while_the_colours_are_followed(bool isPlayed)
    {
        _game.Start();
        var page = Scenes.FindObject("UIHackMinigame")!.Get<UIHackMinigame>()!;
        int? result = null;
        page.OnResult = score => result = score;
        page.NavigateToSelf();
        var secondsTold = 0d;
        for (var time = 0d; time < Long && page.IsActive; time += 0.02)
        {
            if (isPlayed && IsOtherSideNext(page))
                page.SwapSubmission();
            _game.Run(0.02);
            if (result is not null && page.IsActive && AuthoredGame.Read("UIHackMinigame").Contains($"Score: {result}."))
                secondsTold += 0.02;
        }
        Assert.Equal(isPlayed, result is null);
        Assert.Equal(!isPlayed, secondsTold > 1.9);
        Assert.Equal(isPlayed, page.IsActive);
        if (!isPlayed)
            return;
        Expect.More(page.Score, 100);
        // A player who leaves the game keeps his score.
        page.NavigateAway();
        Assert.Equal(page.Score, result);
    }

    /// <summary>True when the next coloured line has the colour of the other lane.</summary>
    private static bool IsOtherSideNext(UIHackMinigame page)
    {
        var (nearest, isOther) = (float.MaxValue, false);
        for (var i = 0; i < page.Lanes.Length; i++)
        {
            var start = page.Lanes[i].StartPosition;
            foreach (var line in page.Lanes[i].TextItems)
            {
                if (line.StateId >= 0 && start < nearest)
                    (nearest, isOther) = (start, line.StateId != page.GetLaneStateId(i));
                start += line.Height;
            }
        }
        return isOther;
    }
}

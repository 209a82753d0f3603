using System.Runtime.CompilerServices;

namespace Kelmora.Tests.Game;

public sealed class ForgottenGameTests
{
    [Fact]
    public void A_game_that_was_left_takes_no_memory()
    {
        using var game = new AuthoredGame();
        var left = Play(game);
        game.Close(TimeSpan.FromMinutes(5));
        game.Start();
        game.Run(5, 20);
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        Assert.False(left.IsAlive, "Something static still knows the old world.");
    }

    // A method of its own: the caller's frame would keep what it once had in hand.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Play(AuthoredGame game)
    {
        game.Start();
        game.Run(20, 20);
        return new(AuthoredGame.Play.World);
    }
}

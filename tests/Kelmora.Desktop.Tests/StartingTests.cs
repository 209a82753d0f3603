/*
 * Restarts the first scene at different moments of its loading, with a loss and return of focus
 * around each restart, then checks that the world still appears without errors.
 */
using Kelmora.Content;
using SDL;

namespace Kelmora.Desktop.Tests;

public class StartingTests
{
    [Fact]
    public void The_game_can_be_started_anew_at_any_moment_of_its_start()
    {
        using var log = new LogRecorder();
        using var game = new PlayedGame(320, 180);
        // These are gaps between restarts, not totals; 0 restarts at once.
        foreach (var frames in (int[])[0, 1, 4, 7, 10, 13, 18, 25])
        {
            game.Run(frames);
            game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            Scenes.ReplaceAll(AuthoredWorld.FirstScene);
            game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
        }
        game.RunUntil(() => AuthoredWorld.IsInView, 3000);
        Assert.Empty(log.Errors);
        Expect.More(new HashSet<Color32>(game.Look().Pixels.ToArray()).Count, 1000);
    }
}

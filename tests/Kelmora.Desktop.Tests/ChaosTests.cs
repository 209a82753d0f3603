/*
 * Plays a hidden game with random input and passes if no error is logged and the camera still has
 * a finite position. The test first waits for the authored world to be in view, then lets Act
 * queue a few events before each frame. Keys supplies the scancodes that Act picks from.
 */
using Kelmora.Content;
using Kelmora.Engine.Graphics;
using SDL;

namespace Kelmora.Desktop.Tests;

public class ChaosTests
{
    private static readonly SDL_Scancode[] Keys =
    [
        SDL_Scancode.SDL_SCANCODE_W, SDL_Scancode.SDL_SCANCODE_A, SDL_Scancode.SDL_SCANCODE_S, SDL_Scancode.SDL_SCANCODE_D,
        SDL_Scancode.SDL_SCANCODE_R, SDL_Scancode.SDL_SCANCODE_E, SDL_Scancode.SDL_SCANCODE_B, SDL_Scancode.SDL_SCANCODE_LSHIFT,
        SDL_Scancode.SDL_SCANCODE_ESCAPE, SDL_Scancode.SDL_SCANCODE_RETURN, SDL_Scancode.SDL_SCANCODE_LALT,
    ];

    /// <summary>Random keys, clicks and touches, while windows come and go.</summary>
    [Fact]
    public void Random_input_does_not_break_the_game()
    {
        using var log = new LogRecorder();
        using var game = new PlayedGame(400, 300);
        game.RunUntil(() => AuthoredWorld.IsInView, 3000);
        // The fixed seed gives the same sequence of random numbers in each run, so a failure can
        // be repeated.
        var random = new Random(1);
        for (var frame = 0; frame < 200; frame++)
        {
            // Next(4) yields 0 to 3, so some frames get no input and others get several events at
            // once.
            for (var events = random.Next(4); events > 0; events--)
                Act(game, random);
            Assert.True(game.Run());
        }
        // The random events may have left the window without focus, so it is brought back before
        // the final checks.
        game.Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
        game.Run(3);
        Assert.Empty(log.Errors);
        // One NaN or infinite coordinate makes the length non-finite too, so a single check covers
        // all three.
        Assert.True(float.IsFinite(Camera.Main!.Transform.Position.Length()));
    }

    private static void Act(PlayedGame game, Random random)
    {
        // The range goes 20 pixels beyond the starting size of 400 by 300, so some positions lie
        // outside the window.
        var (x, y) = (random.Next(-20, 420), random.Next(-20, 320));
        switch (random.Next(14))
        {
            case 0 or 1: game.SendMouse(x, y); break;
            case 2 or 3: game.SendButton(true, x, y); break;
            case 4 or 5: game.SendButton(false, x, y); break;
            case 6: game.SendKey(true, Keys[random.Next(Keys.Length)]); break;
            case 7: game.SendKey(false, Keys[random.Next(Keys.Length)]); break;
            // Six finger ids are drawn independently of what went before, so a finger may land
            // twice or lift without having landed.
            case 8: game.SendFinger(SDL_EventType.SDL_EVENT_FINGER_DOWN, (ulong)random.Next(1, 7), random.NextSingle(), random.NextSingle()); break;
            case 9: game.SendFinger(SDL_EventType.SDL_EVENT_FINGER_MOTION, (ulong)random.Next(1, 7), random.NextSingle(), random.NextSingle()); break;
            case 10: game.SendFinger(SDL_EventType.SDL_EVENT_FINGER_UP, (ulong)random.Next(1, 7), random.NextSingle(), random.NextSingle()); break;
            // When the guard fails, no other case matches and nothing is sent. That keeps this
            // event rare: 1/14 times 1/4, or one call in 56.
            case 11 when random.Next(4) == 0:
                game.Send(random.Next(2) == 0 ? SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST : SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED); break;
            // Both events are queued before the next frame, so the game meets them together.
            case 12 when random.Next(6) == 0: game.Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED); game.Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED); break;
            case 13 when random.Next(8) == 0: game.Resize(random.Next(1, 400), random.Next(1, 300)); break;
        }
    }
}

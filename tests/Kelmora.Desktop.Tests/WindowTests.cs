/*
 * Checks how the desktop program answers window events: closing, focus, resizing, minimising,
 * dragging and input. Each test starts its own PlayedGame, pushes SDL events into it and runs
 * frames to have them handled. Where the calls to components matter, a Witness is added to the
 * active scene and its records are compared afterwards.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Sound;
using SDL;

namespace Kelmora.Desktop.Tests;

public class WindowTests
{
    /// <summary>Notes the calls that a component gets from the application.</summary>
    private sealed class Witness : Component
    {
        public readonly List<string> Heard = [];
        public int Frames;
        public double Seconds;

        /// <summary>
        /// Summing the frame times lets a test compare what components were told with how far the
        /// clock really moved.
        /// </summary>
        protected override void OnFrame()
        {
            Frames++;
            Seconds += Clock.FrameTime;
        }

        protected override void OnFocus(bool focused) => Heard.Add(focused ? "focus" : "focus lost");
        protected override void OnQuit() => Heard.Add("quit");
    }

    [Fact]
    public void Closing_the_window_is_reported_as_a_loss_of_focus_first()
    {
        Witness witness;
        // The game is disposed before the list is compared, so a call made during disposal would
        // show up there as well.
        using (var game = new PlayedGame())
        {
            witness = Scenes.Active.Add("Witness").Add<Witness>();
            game.Run();
            game.Send(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED);
            game.Send(SDL_EventType.SDL_EVENT_QUIT);
            // Run returns false once the game has taken in the request to quit.
            Assert.False(game.Run());
        }
        Assert.Equal(["focus lost", "quit"], witness.Heard);
    }

    [Fact]
    public void Closing_saves_again_when_the_game_ran_on_in_the_background()
    {
        Witness witness;
        using (var game = new PlayedGame())
        {
            witness = Scenes.Active.Add("Witness").Add<Witness>();
            game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            game.Run(3);
            // Losing focus alone does not stop the frames; only a minimised window does that.
            Assert.Equal(3, witness.Frames);
            Application.Quit();
            Assert.False(game.Run());
        }
        // The first loss comes from the event, the second from quitting. Frames ran in between, so
        // there may be something new to save, and components are told again.
        Assert.Equal(["focus lost", "focus lost", "quit"], witness.Heard);
    }

    [Fact]
    public void The_picture_fills_the_window_also_after_resizing()
    {
        using var game = new PlayedGame(640, 360);
        AssertWhole(game.Look(), 640, 360);
        // The window can only shrink here, because the off-screen driver does not enlarge its surface.
        game.Resize(300, 340);
        AssertWhole(game.Look(), 300, 340);

        static void AssertWhole(Picture picture, int width, int height)
        {
            Assert.Equal((width, height), (picture.Width, picture.Height));
            // The four points lie just inside the corners, for example (2, 2) and (637, 357) in a
            // window of 640 by 360. A picture that was not fitted to the window would leave some
            // of them dark.
            foreach (var (x, y) in ((int, int)[])[(2, 2), (width - 3, 2), (2, height - 3), (width - 3, height - 3)])
                Assert.True(picture[x, y].G > 20, $"Nothing is drawn at {x}, {y}.");
            // Bright corners alone could come from a plain fill, so a variety of colours is
            // required too.
            Expect.More(new HashSet<Color32>(picture.Pixels.ToArray()).Count, 100);
        }
    }

    [Fact]
    public void A_minimised_window_draws_nothing_and_comes_back_whole()
    {
        using var game = new PlayedGame();
        var witness = Scenes.Active.Add("Witness").Add<Witness>();
        game.Run();
        game.Send(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        // These frames let the game take in the event before the count is read.
        game.Run(2);
        var frames = witness.Frames;
        game.Run(2);
        // The program goes on running, but components get no frames while the window is minimised.
        Assert.Equal(frames, witness.Frames);
        Assert.True(Audio.Device.IsPaused);

        game.Send(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        game.Run(3);
        Expect.More(witness.Frames, frames);
        Assert.False(Audio.Device.IsPaused);
    }

    [Fact]
    public void Loudspeakers_that_come_later_are_opened_when_the_player_comes_back()
    {
        using var game = new PlayedGame();
        Audio.Close();
        Return();
        // The speakers need not be there after the first frame, so the test waits for them.
        game.RunUntil(static () => Audio.Device is SpeakerAudioDevice);
        var speakers = Audio.Device;
        Return();
        // A second return must keep the working device and not open another one.
        Assert.Same(speakers, Audio.Device);

        void Return()
        {
            game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            game.Run();
        }
    }

    [Fact]
    public void The_game_runs_on_while_its_edge_is_dragged()
    {
        using var game = new PlayedGame();
        var witness = Scenes.Active.Add("Witness").Add<Witness>();
        game.Run();
        // This event is answered inside the call, as in the system's own loop.
        game.Send(SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, 1);
        // One frame comes from Run and one from inside Send, before any further Run.
        Assert.Equal(2, witness.Frames);
        game.Run();
        Assert.Equal(3, witness.Frames);
    }

    [Fact]
    public void Time_passes_once_while_the_system_holds_the_program_in_a_drag()
    {
        using var game = new PlayedGame();
        var witness = Scenes.Active.Add("Witness").Add<Witness>();
        game.Run();
        // Both values are read after the first frame, so only the next call of Run is measured.
        var (now, seconds) = (Clock.Now, witness.Seconds);
        // Frames are requested while events are read.
        game.Window.FocusChanged += _ =>
        {
            for (var i = 0; i < 3; i++)
                game.Send(SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, 1);
        };
        game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        game.Run();
        // One frame from the first Run, three from the handler and one from the second Run make
        // five.
        Assert.Equal(5, witness.Frames);
        // The second Run moves the manual clock by a sixtieth of a second, but four frames are
        // seen in it. Their frame times must add up to that one step, or the game would speed up
        // during a drag.
        Assert.Equal(Clock.Now - now, witness.Seconds - seconds, 1e-6);
    }

    [Fact]
    public void A_small_window_causes_no_error()
    {
        using var log = new LogRecorder();
        using var game = new PlayedGame(3000, 2000);
        // Resize runs a frame itself, so each extreme size is drawn for three frames.
        game.Resize(1, 1);
        game.Run(2);
        game.Resize(3000, 2);
        game.Run(2);
        game.Resize(640, 360);
        Expect.More(new HashSet<Color32>(game.Look().Pixels.ToArray()).Count, 100);
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void Positions_are_read_in_pixels_from_the_bottom_left()
    {
        using var game = new PlayedGame(640, 360);
        // The topmost row still belongs to the picture: there the mouse ends when the game fills the screen.
        game.SendMouse(40, 0);
        game.SendButton(true, 40, 0);
        // Finger positions are fractions of the window, measured from the top left.
        game.SendFinger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 99, 0.25f, 0.75f);
        game.SendKey(true, SDL_Scancode.SDL_SCANCODE_W);
        game.SendKey(true, SDL_Scancode.SDL_SCANCODE_KP_ENTER);
        game.Run();

        // Row 0 from the top is row 359 from the bottom, since 360 - 1 - 0 = 359.
        Assert.Equal(new Vector2(40, 359), InputState.MousePosition);
        Assert.True(InputState.WentDown(MouseButton.Left));
        Assert.Equal(1, InputState.Axis("Vertical"));
        Assert.True(InputState.WentDown(Key.Enter));
        // 0.25 * 640 = 160 and (1 - 0.75) * 360 = 90. The system's finger id 99 becomes the touch
        // number 0.
        Assert.Equal(new Touch(0, TouchPhase.Began, new Vector2(160, 90), default), Assert.Single(InputState.Touches.ToArray()));

        game.Send(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        game.Run();
        // No key or button was sent up, so losing focus has to release them all; otherwise W would
        // keep moving the view.
        Assert.False(InputState.AnyHeld);
        // The touch is still listed in this frame, but as ended.
        Assert.False(InputState.Touches[0].IsDown);
        Expect.More(InputState.DotsPerInch, 0);
    }
}

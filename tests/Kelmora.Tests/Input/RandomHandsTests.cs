using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Engine.Devices;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Store;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Input;

/// <summary>
/// A player who presses and pulls at random, in the first base of the game as it is shipped. Set KELMORA_GESTURES for more
/// gestures.
/// </summary>
public sealed class RandomHandsTests : IDisposable
{
    private const int Gestures = 2_000;

    private static readonly Key[] Keys = [Key.R, Key.Escape, Key.LeftAlt, Key.LeftControl, Key.W, Key.A, Key.S, Key.D];

    private readonly Hands _hands;
    private readonly AuthoredGame _game = new();
    private readonly Random _random = new(5);

    public RandomHandsTests()
    {
        _hands = new(_game);
        _hands.Resize(1000, 600);
        _game.Start();
        AuthoredGame.LightFirstBase();
    }

    private static BaseSegment Shore => AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0];

    public void Dispose()
    {
        _hands.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void Random_gestures_lose_no_building_and_no_coins()
    {
        var play = AuthoredGame.Play;
        play.Deliver(new ResourceSet(play.StandardResource, 5_000));
        var count = int.TryParse(Environment.GetEnvironmentVariable("KELMORA_GESTURES"), out var asked) ? asked : Gestures;
        for (var i = 0; i < count; i++)
        {
            if (i % 8 == 0)
                Prepare(play, i);
            Play();
            Assert.True(AuthoredGame.Coins >= 0, $"Gesture {i} spent more coins than the player had.");
            // The game logs it as an error when the player cannot pay for a level.
            var errors = _game.Log.Errors.Where(error => error != "Failed to level up item");
            Assert.True(!errors.Any(), $"Gesture {i}: {string.Join("\n", errors)}");
        }

        Assert.True(play.GameActions.BaseActionCount > 0, "No gesture reached the base.");

        // After the last gesture each thing has to be in its place.
        _hands.Focus(false);
        FrameLoop.TellFocus(false);
        _game.Run(3, framesPerSecond: 15);
        play.PlacementManager!.CancelPlacement();
        _game.Step(2);
        var entities = new List<MonoEntity>();
        play.World!.GetBelow(entities);
        // A building that is not finished belongs to its site, and a sign to the land.
        var unfinished = entities.OfType<EBuildingConstruction>().Select(site => site.Instance).ToList();
        Assert.All(entities, entity => Assert.True(
            entity.Container is not null || !entity.SceneObject.IsLive || entity is EAnswering || unfinished.Contains(entity), $"{entity} belongs to no container."));
        foreach (var slot in Shore.Slots)
            if (slot.BoundItem is ETurret turret)
                Assert.True(Vector3.Distance(turret.Position, slot.Position) < 2, $"{turret} is not where {slot} is.");

        var (held, coins) = (Describe(), AuthoredGame.Coins);
        _game.Close(TimeSpan.Zero);
        _game.Start();
        Assert.Equal(held, Describe());
        Assert.Equal(coins, AuthoredGame.Coins, coins * 0.01 + 5);
    }

    /// <summary>The things in the base by their slots, without crates in the air, which are delivered anew after a restart.</summary>
    private static string Describe() =>
        string.Join(", ",
            Shore.Slots.Where(slot => slot is { BoundItem: not null, FileId: not null and not "" })
                .Select(slot => $"{slot.FileId}: {slot.BoundItem!.Name}").Order());

    /// <summary>Goes back to the base, sometimes with a building to place.</summary>
    private void Prepare(Play play, int round)
    {
        // Any open page is closed first, because the base is to be tested.
        for (var i = 0; i < 4 && AuthoredGame.Game.PlayUI!.IsCovered; i++)
        {
            AuthoredGame.Game.PlayUI.GetAbove<GUIRoot>()!.SendBack();
            _game.Run(0.5);
        }
        // The view changes between the squad and the base.
        if (round % 80 == 0)
            AuthoredGame.Game.PlayUI!.BeginViewSquad(play.Squad!);
        else if (round % 80 == 40)
            AuthoredGame.Game.PlayUI!.BeginViewSegment(Shore);
        play.Camera!.CancelFollow();
        play.Camera.Momentum = default;
        play.Camera.Transform.Rotation = Turn.Euler(55, 0, 0);
        play.Camera.Transform.Position = new(0, 30, 0);
        play.Camera.CentreOnPoint(Shore.Transform.Position);
        if (round % 64 == 0)
            play.PlacementManager!.BeginPlacement(Buildings.Find("Mint"), null);
    }

    private void Play()
    {
        switch (_random.Next(12))
        {
            case 0:
                var key = Keys[_random.Next(Keys.Length)];
                // Without a placement to cancel, Escape would open the menu, and the gestures would go there.
                if (key == Key.Escape && !AuthoredGame.Play.PlacementManager!.IsActive)
                    break;
                _hands.Press(key);
                _game.Step(_random.Next(1, 4));
                _hands.Release(key);
                break;
            case 1:
                _hands.Scroll(new(0, _random.Next(-2, 3)));
                break;
            case 2:
                Fingers();
                break;
            case 3:
                _hands.Focus(false);
                FrameLoop.TellFocus(false);
                _game.Step();
                _hands.Focus(true);
                FrameLoop.TellFocus(true);
                break;
            default:
                Mouse();
                break;
        }
        _game.Step();
    }

    private void Mouse()
    {
        var button = (MouseButton)_random.Next(3);
        _hands.MoveMouse(Pick());
        _game.Step();
        _hands.Press(button);
        for (var i = _random.Next(-2, 4); i >= 0; i--)
        {
            _game.Step();
            _hands.MoveMouse(Pick());
            if (_random.Next(10) == 0)
                _hands.Press(MouseButton.Right);
        }
        _hands.Release(MouseButton.Right);
        _hands.Release(button);
    }

    private void Fingers()
    {
        var count = _random.Next(1, 4);
        for (var finger = 0; finger < count; finger++)
            _hands.TouchDown(finger, Pick());
        for (var i = _random.Next(-3, 4); i >= 0; i--)
        {
            _game.Step();
            for (var finger = 0; finger < count; finger++)
                _hands.TouchMove(finger, Pick());
        }
        for (var finger = 0; finger < count; finger++)
            _hands.TouchUp(finger, Pick());
        _game.Step();
    }

    /// <summary>Picks a place on the screen, often one of the slots of the base.</summary>
    private Vector2 Pick()
    {
        var place = Shore.Slots[_random.Next(Shore.Slots.Count)].Position;
        var screen = CameraManager.FindMainCamera()!.WorldToScreen(place);
        return _random.Next(3) == 0 || !InputState.Screen.Contains(new(screen.X, screen.Y))
            ? new(500 + (_random.NextSingle() - 0.5f) * 700, 300 + (_random.NextSingle() - 0.5f) * 560)
            : new(screen.X, screen.Y);
    }
}

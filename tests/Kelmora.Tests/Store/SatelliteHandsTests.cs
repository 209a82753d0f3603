using Kelmora.Input;
using Kelmora.Store;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Store;

/// <summary>Balloons that drift across other things that the player wants to click.</summary>
public sealed class SatelliteHandsTests : PlayedGame
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_full_balloon_catches_clicks_on_what_lies_behind_it(bool isEmpty)
    {
        AuthoredGame.LightFirstBase();
        Hud.BeginViewSegment(Shore);
        Game.Run(5);
        var (beacon, view) = (Shore.Activators[0], CameraManager.FindMainCamera()!);
        var (place, eye) = (beacon.Position + Vector3.UnitY, view.Transform.Position);
        var balloon = Play.World!.SceneObject.GetBelow<SatelliteManager>()!.CreateInstance(place + Vector3.Normalize(eye - place) * 8, Vector3.Zero);
        balloon.SetState(isEmpty ? ESatellite.States.FlyingNoTap : ESatellite.States.Flying);
        Game.Step(2);
        var screen = view.WorldToScreen(balloon.Position);
        Hands.ClickAt(new(screen.X, screen.Y), 0.3);
        Assert.Equal(isEmpty, ReferenceEquals(Play.World!.Selection!.GetHeroEntity(), beacon));
    }
}

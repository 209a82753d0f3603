using Kelmora.Tests.Game;
using Kelmora.Tests.Input;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

/// <summary>The player drives the car by thumb.</summary>
public sealed class VehicleHandsTests : PlayedGame
{
    [Fact]
    public void A_thumb_drives_the_car_and_rests_under_an_open_box()
    {
        var car = Play.World!.SceneObject.GetBelow<EVehicle>()!;
        Play.World.Squad!.WarpToPosition(car.Position);
        Play.World.Soldier!.SetContainer(car);
        Hands.TouchDown(0, new(640, 300));
        Game.Run(0.1);
        Hands.TouchUp(0, new(640, 300));
        Game.Run(2);

        var stick = Hud.ExplorePanel!.ResolveObject()!.Panel_Vehicle!.Joysticks!.JoystickMove!;
        var middle = Hands.PlaceOf(stick);
        var parked = car.Position;
        Hands.TouchDown(0, middle);
        Game.Run(0.1);
        Hands.TouchMove(0, middle + new Vector2(0, 60));
        Game.Run(3);
        Expect.More(Vector3.Distance(parked, car.Position), 3);
        Hud.ShowMessage("Mint", "It makes money.");
        // The car rolls until it stops.
        Game.Run(3);
        parked = car.Position;
        Game.Run(1);
        Expect.Less(Vector3.Distance(parked, car.Position), 0.5f);
    }
}

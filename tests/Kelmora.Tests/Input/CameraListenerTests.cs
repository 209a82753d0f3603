using Kelmora.Input;

namespace Kelmora.Tests.Input;

public class CameraListenerTests
{
    [Fact]
    public void One_that_leaves_as_it_is_told_does_not_take_the_turn_of_the_next()
    {
        using var world = new PlayedHands();
        var cameras = CameraManagerZombies.Instance!;
        var (first, second) = (new Listener { Leaves = true }, new Listener());
        cameras.RegisterOnUpdate(first, true);
        cameras.RegisterOnUpdate(second, true);
        world.Step(2);
        Assert.Equal((1, 2), (first.Calls, second.Calls));
    }

    private sealed class Listener : ICameraOnUpdate
    {
        public int Calls { get; private set; }
        public bool Leaves { get; init; }

        public void CameraUpdated(CameraManagerZombies manager)
        {
            Calls++;
            if (Leaves)
                manager.RegisterOnUpdate(this, false);
        }
    }
}

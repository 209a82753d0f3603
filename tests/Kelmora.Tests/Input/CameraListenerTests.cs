using Kelmora.Input;

namespace Kelmora.Tests.Input;

public class CameraListenerTests
{
    [Fact]
    public void A_listener_that_removes_itself_when_called_does_not_make_the_next_one_miss_its_call()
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

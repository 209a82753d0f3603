using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class SingletonTests : TestWorld
{
    [Fact]
    public void The_newest_instance_is_found_also_by_its_base_class_until_it_ends()
    {
        var first = Add<Manager>();
        Assert.Same(first, Manager.Instance);
        var second = Add<SpecialManager>();
        Assert.Same(second, Manager.Instance);
        first.SceneObject.Destroy();
        Assert.True(Manager.Instance.IsAlive());
        second.SceneObject.Destroy();
        Assert.False(Manager.Instance.IsAlive());
    }

    private class Manager : Singleton<Manager>;

    private sealed class SpecialManager : Manager;
}

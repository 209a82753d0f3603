using Kelmora.Persistence;

namespace Kelmora.Tests.Store;

/// <summary>An advert pays once, and only when the player has watched it to its end.</summary>
public sealed class AdvertTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly AdvertManager _adverts;

    public AdvertTests()
    {
        _adverts = MakeAdverts();
        _world.Step(5);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_slide_pays_at_its_end_and_the_next_is_ready_after_a_while()
    {
        Assert.True(_adverts.GetIsAdvertReady());
        var watch = _adverts.BeginAdWatch();
        _world.Run(1);
        Assert.False(_adverts.GetIsAdvertReady());
        Assert.False(watch.IsCompleted);
        _world.Run(5);
        Assert.True(watch.GetResult());

        Assert.False(_adverts.GetIsAdvertReady());
        Assert.True(_adverts.BeginAdWatch() is { IsCompleted: true } refused && !refused.GetResult());
        _world.Run(19 * 60, framesPerSecond: 10);
        Assert.False(_adverts.GetIsAdvertReady());
        _world.Run(2 * 60, framesPerSecond: 10);
        Assert.True(_adverts.GetIsAdvertReady());
    }

    [Theory]
    [InlineData(15, false)]
    [InlineData(21, true)]
    [InlineData(-3 * 24 * 60, false)]
    public void A_restart_does_not_bring_the_next_one_sooner(double minutesLater, bool isReady)
    {
        _adverts.BeginAdWatch();
        _world.Run(6);
        _world.Time.UtcNow = _world.Time.UtcNow.AddMinutes(minutesLater);

        var adverts = MakeAdverts();
        _world.Run(5);
        Assert.Equal(isReady, adverts.GetIsAdvertReady());
        _world.Run(15 * 60, framesPerSecond: 10);
        adverts = MakeAdverts();
        _world.Run(6 * 60, framesPerSecond: 10);
        Assert.True(adverts.GetIsAdvertReady());
    }

    [Fact]
    public void After_a_long_time_without_adverts_two_are_ready_even_after_a_restart()
    {
        var adverts = MakeAdverts(kept: 2);
        // The game was just started: the second one is ready as soon as the first is over.
        _world.Run(1);
        Watch();
        Assert.True(adverts.GetIsAdvertReady());
        _world.Run(10 * 60, framesPerSecond: 10);
        Watch();
        Assert.Equal((false, 10), (adverts.GetIsAdvertReady(), adverts.GetMinutesLeft()));

        _world.Time.UtcNow = _world.Time.UtcNow.AddMinutes(5);
        adverts = MakeAdverts(kept: 2);
        _world.Step(5);
        Assert.Equal((false, 5), (adverts.GetIsAdvertReady(), adverts.GetMinutesLeft()));

        void Watch()
        {
            adverts.BeginAdWatch();
            _world.Run(6);
        }
    }

    [Fact]
    public void A_second_watch_ends_the_first_unpaid()
    {
        var (first, second) = (_adverts.BeginAdWatch(), _adverts.BeginAdWatch());
        Assert.True(first.IsCompleted && !first.GetResult());
        _world.Run(6);
        Assert.True(second.IsCompleted);
    }

    private AdvertManager MakeAdverts(int kept = 1)
    {
        var root = new SceneObject("Adverts");
        var adverts =
            (AdvertManager)root.Add(new AdvertManager { Service = (AdvertSlides)root.Add(new AdvertSlides { Slides = ["Bring a ladder."], Kept = kept }) });
        _world.Scene.Add(root);
        return adverts;
    }
}

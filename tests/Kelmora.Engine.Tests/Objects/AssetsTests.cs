/*
 * Checks that a start of the game creates its assets anew and ends those of the start before. The
 * registered functions run at each ReplaceAll, so changes to an asset do not carry over.
 */
namespace Kelmora.Engine.Tests;

public sealed class AssetsTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    private sealed class Coin : Asset
    {
        public int Held;
        public bool HasEnded;
        public Coin? Other;

        /// <summary>
        /// Scrap is registered before Gem and still finds it here, so loading must begin only after
        /// all the functions have added their assets.
        /// </summary>
        protected override void OnLoad() => Other = Assets.Find<Coin>("Gem");
        protected override void OnUnload() => HasEnded = true;
    }

    [Fact]
    public void Every_start_of_the_game_has_assets_of_its_own()
    {
        Assets.Register(() => Assets.Add(new Coin { Name = "Scrap" }));
        Assets.Register(() => Assets.Add(new Coin { Name = "Gem" }));
        Scenes.Register("first", 0, _ => { });

        Scenes.ReplaceAll(0);
        var scrap = Assets.Find<Coin>("Scrap")!;
        scrap.Held = 5;
        Assert.Same(Assets.Find<Coin>("Gem"), scrap.Other);
        Assert.Null(Assets.Find<Coin>("Other"));

        Scenes.ReplaceAll(0);
        Assert.False(scrap.IsAlive());
        Assert.True(scrap.HasEnded);
        // The 5 was stored in the first Scrap, so 0 shows that this is another object.
        Assert.Equal(0, Assets.Find<Coin>("Scrap")!.Held);
        var all = new List<Coin>();
        Assets.GetAll(all);
        Assert.Equal(["Scrap", "Gem"], all.Select(coin => coin.Name));
    }
}

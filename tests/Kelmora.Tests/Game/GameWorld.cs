using Kelmora.Missions;
using Kelmora.Persistence;
using Kelmora.Store;

namespace Kelmora.Tests.Game;

/// <summary>The smallest whole game: a purse, a world with its statistics, and a place to save.</summary>
internal sealed class GameWorld : TestWorld
{
    private const int GameScene = 0;

    private readonly Currency _coins = new() { Name = "Coins", Display = { FullName = "Coins" }, Flags = Currency.CurrencyFlags.Standard };
    private readonly Currency _gems = new() { Name = "Gems", Display = { FullName = "Gems" }, Flags = Currency.CurrencyFlags.Premium };

    /// <summary>Called to add things to the world before it starts.</summary>
    public Action<World>? Extend;

    public GameWorld() => Scenes.Register("game", GameScene, Build);

    public Kelmora.Game Game => Kelmora.Game.Instance!;
    public Play Play => Game.Play;
    public World World => Play.World!;
    public ResourceItemBase Coins => Play.Resources[0];

    /// <summary>Loads the scene and the saved game, as a new process would.</summary>
    public void Start()
    {
        Scenes.ReplaceAll(GameScene);
        Step();
        RunUntil(() => Play.IsLoaded);
    }

    private void Build(Scene scene)
    {
        var root = new SceneObject("Game");
        var game = root.Add<Kelmora.Game>();
        game.SaveLoader = root.Add<GameSaveLoader>();
        var play = game.Play = root.Add<Play>();
        play.StandardResource = _coins;
        play.PremiumResource = _gems;
        play.Resources = [Purse(_coins, "std", 500), Purse(_gems, "prm", 10)];

        var world = play.World = new SceneObject("World", root).Add<World>();
        world.ChallengeSystem = new SceneObject("Challenges", world.SceneObject).Add<ChallengeSystem>();
        Extend?.Invoke(world);
        scene.Add(root);

        ResourceItemBase Purse(Currency currency, string fileId, double start)
        {
            var item = root.Add<ResourceItem>();
            item.Currency = currency;
            item.FileId = fileId;
            item.StartingAmount = start;
            return item;
        }
    }
}

/*
 * Makes the scene objects for six kinds of sleeper. Each public method hands its own name to Make,
 * which puts an Animator and a MeshRenderer on a new object at every call.
 */
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>Those who walk in their sleep, as templates.</summary>
[StandIn]
public static class Sleepers
{
    public static SceneObject Walker(int seed) => Make("Walker", seed);
    public static SceneObject Runner(int seed) => Make("Runner", seed);
    public static SceneObject Bloomer(int seed) => Make("Bloomer", seed);
    public static SceneObject Crawler(int seed) => Make("Crawler", seed);
    public static SceneObject Brute(int seed) => Make("Brute", seed);
    public static SceneObject Husk(int seed) => Make("Husk", seed);

    private static SceneObject Make(string name, int seed)
    {
        var sleeper = new SceneObject(name);
        sleeper.Add<Animator>();
        var body = sleeper.Add<MeshRenderer>();
        // Only the seed shapes the figure: Walker(3) and Brute(3) ask for the same mesh and differ
        // just in name.
        body.Mesh = Figures.Zombie(seed);
        body.Material = new Material("Lit");
        return sleeper;
    }
}

/*
 * Builds a new scene object per call for each kind of person, all through one method, so that they
 * differ only in name and share the same figure, colours and child objects.
 */
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>The player's side, as templates with a skeleton and an animator.</summary>
[StandIn]
public static class People
{
    public static SceneObject Hero() => Make("Hero");
    public static SceneObject Soldier() => Make("Soldier");
    public static SceneObject Scout() => Make("Scout");
    public static SceneObject Engineer() => Make("Engineer");
    public static SceneObject Medic() => Make("Medic");
    public static SceneObject Keeper() => Make("Keeper");
    public static SceneObject Pedlar() => Make("Pedlar");

    private static SceneObject Make(string name)
    {
        var person = new SceneObject(name);
        person.Add<Animator>();
        var body = person.Add<MeshRenderer>();
        body.Mesh = Figures.Soldier(Palette.Squad);
        body.Material = new Material("Lit");
        // The head and the pivot hang from the chest and move with it. Their positions are
        // relative: the head is at 0.8 + 0.66 = 1.46 above the person's origin, the pivot at 0.8 +
        // 0.3 = 1.1.
        var chest = new SceneObject("Chest", person) { Transform = { LocalPosition = new(0, 0.8f, 0) } };
        _ = new SceneObject("Head", chest) { Transform = { LocalPosition = new(0, 0.66f, 0) } };
        _ = new SceneObject("WeaponFirePivot", chest) { Transform = { LocalPosition = new(0.1f, 0.3f, 0.9f) } };
        return person;
    }
}

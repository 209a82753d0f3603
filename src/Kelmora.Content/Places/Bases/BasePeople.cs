using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Content.Places;

/// <summary>The people who live in the bases. They stand side by side at the rim, and some keep watch.</summary>
internal static class BasePeople
{
    // Where people stand: between two rings and in front of the Mint. No building stands there, and the signs over
    // people hide no turret.
    private static readonly Vector3 BeforeMint = new(1.8f, 0, -9.3f), OnHilltop = new(5, 0, -8);

    public static void Build(World world)
    {
        var bases = new List<BaseSegment>();
        world.GetBelow(bases, includeOff: true);
        foreach (var segment in bases)
            switch (segment.FileId)
            {
                case "shore":
                    Settle(segment, BeforeMint, ("engineer", People.Engineer(), false), ("shore guard", People.Soldier(1), true),
                        ("shore soldier", People.Soldier(2), false));
                    break;
                case "hilltop":
                    Settle(segment, OnHilltop, ("medic", People.Medic(), false), ("hilltop guard", People.Soldier(3), true));
                    break;
                case "lighthouse":
                    Settle(segment, BeforeMint, ("keeper", People.Keeper(), false));
                    break;
                default:
                    Settle(segment, BeforeMint);
                    break;
            }
    }

    /// <summary>Gives a base its people. The hero stands with them while the player looks at the base.</summary>
    private static void Settle(BaseSegment segment, Vector3 where, params ReadOnlySpan<(string Id, SceneObject Person, bool IsOnWatch)> people)
    {
        var world = segment.SceneObject.GetAbove<World>()!;
        var place = new SceneObject("People", segment.SceneObject).Add<NPCContainer>();
        place.FileId = segment.FileId + " people";
        place.Transform.LocalPosition = where;
        place.Transform.LocalRotation = Turn.About(Vector3.UnitY, 180);
        segment.NPCContainer = place;
        GameScene.AddStaticEntity(world, place);
        // The people appear when the base is lit.
        var residents = new SceneObject("Residents", place.SceneObject) { Active = false };
        place.SceneObject.Add(new BaseTargetEnable
        {
            BaseSegment = segment,
            Target = residents,
            Conditions = [new() { RequiredFlags = BaseSegment.ModesFlags.Activated, Data = new(Delay: 2, Enable: true) }],
        });
        foreach (var (id, person, isOnWatch) in people)
        {
            var body = new SceneObject(person.Name, residents);
            var npc = body.Add<EAINPC>();
            npc.FileId = id;
            npc.EnableAutoAI = isOnWatch;
            npc.TalkSound = Assets.Find<AudioClipBundle>(person.Name);
            npc.Model = UnitFigure.Fit(body, person);
            if (isOnWatch)
                npc.Weapon = Assets.Find<EI_Weapon>(Weapons.Rifle);
            GameScene.AddStaticEntity(world, npc);
            world.SerializableEntities = [.. world.SerializableEntities, npc];
        }
    }
}

using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;

namespace Kelmora.Content.Places;

/// <summary>The places for buildings in a base, on a ring around its beacon. They open as the base grows.</summary>
internal static class BuildingSlots
{
    /// <summary>How many buildings a base has room for, at most.</summary>
    public const int Places = 6;
    private const float Size = 3.7f;

    /// <summary>
    /// The share of its wages that a building pays in a slot. With all of it, income would grow faster than prices.
    /// </summary>
    private const float WageShare = 0.35f;

    // Houses face the camera, each turned a little differently.
    private static readonly float[] Yaws = [176, 188, 172, 184, 190, 178];

    /// <summary>The keyword of a place, counted from 1. The buttons of the base use it.</summary>
    public static string KeywordOf(int place) => $"Place {place}";

    /// <param name="levels">The level that the base needs for each slot. There are as many slots as levels.</param>
    /// <param name="factor">The factor on what buildings cost here, and partly on what they earn.</param>
    /// <returns>The slots, which the world has to take in after their base.</returns>
    public static ESlotBuilding[] Build(BaseSegment segment, float floor, float radius, float factor, params ReadOnlySpan<int> levels)
    {
        var kind = Assets.Find<SlotType>("Building slot") ?? Assets.Add(new SlotType { Name = "Building slot", Size = new(Size, Size), Sound_Select = SoundTable.Find("building") });
        var menu = Assets.Find<BuildingFilter>(Buildings.Menu)!;
        var slots = new ESlotBuilding[levels.Length];
        for (var i = 0; i < levels.Length; i++)
        {
            var place = Turn.Euler(0, 360f / Places * i, 0).Rotate(new(0, floor, -radius));
            var body = segment.SceneObject.Joint(KeywordOf(i + 1), place, Yaws[i % Places]);
            body.Layer = Layers.Slots;
            var slot = slots[i] = body.Add<ESlotBuilding>();
            slot.FileId = $"{segment.FileId}.b{i + 1}";
            slot.Type = kind;
            slot.Buildables = [.. menu];
            slot.KeywordWhitelist = [Buildings.Keyword, KeywordOf(i + 1)];
            slot.ConstructionTemplate = Buildings.Site;
            slot.RequiredBaseLevel = levels[i];
            slot.CostMultiplier = factor;
            slot.IncomeMultiplier = factor == 1 ? -1 : factor * WageShare;
            slot.Rubble = BuildRubble(body, i).Transform;
            slot.ConstructionRubble = BuildMark(body).Transform;
            body.Add(new BoxCollider { Centre = new(0, 0.1f, 0), Size = new(Size, 0.4f, Size) });
        }
        return slots;
    }

    /// <summary>
    /// Adds the rubble of a house that once stood there. It has no two boards side by side, because they would look
    /// like a sign.
    /// </summary>
    private static SceneObject BuildRubble(SceneObject slot, int seed)
    {
        var heap = slot.Joint("Rubble", default);
        var random = new Random(seed + 50);
        var yaw = random.NextSingle() * 360;
        for (var i = 0; i < 4; i++)
        {
            var shape = new ModelMaker(seed * 7 + i) { Variation = 0.08f };
            if (i % 2 == 0)
                shape.With(Paint.DarkWood).Box(new(0, 0.06f, 0), new(0.22f, 0.12f, 1.1f + random.NextSingle() * 0.5f));
            else
                shape.With(Palette.Rock).Ball(new(0, 0.1f, 0), new(0.3f, 0.2f, 0.26f), roughness: 0.2f);
            heap.Part($"Piece {i}", shape, new((random.NextSingle() - 0.5f) * 2.6f, 0, (random.NextSingle() - 0.5f) * 2.6f), yaw + i * 45);
        }
        return heap;
    }

    /// <summary>A square with a cross: something can be built here.</summary>
    private static SceneObject BuildMark(SceneObject slot)
    {
        var shape = new ModelMaker(60) { Variation = 0.02f };
        shape.With(Palette.BaseMetal * 1.15f).Box(default, new(Size, 0.05f, Size));
        shape.With(Palette.Panel * 1.08f).Box(new(0, 0.02f, 0), new(Size - 0.3f, 0.05f, Size - 0.3f));
        shape.With(Palette.Squad).Box(new(0, 0.04f, 0), new(1.1f, 0.05f, 0.22f)).Box(new(0, 0.04f, 0), new(0.22f, 0.05f, 1.1f));
        var mark = slot.Joint("Mark", default);
        mark.Part("Square", shape);
        return mark;
    }
}

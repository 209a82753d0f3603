using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Units;

namespace Kelmora;

/// <summary>What there is to say of people, and of things that merely stand there. Whatever has a use answers by itself.</summary>
public sealed class Guidebook(World world, IReadOnlyDictionary<string, string> words)
{
    /// <summary>Around the middle of a body.</summary>
    private const float PersonSize = 1;

    private static readonly char[] Digits = [.. "0123456789"];

    /// <summary>Of whoever, or whatever, the player sees there; nothing of plain land.</summary>
    public string? Describe(Ray sight)
    {
        var end = world.Raycast(sight, out var hit) ? hit.Distance + PersonSize : float.MaxValue;
        return FindPerson(sight, end) is { } person ? Describe(person)
            // Between the struts of a mast one still means the mast.
            : DescribeThing(sight, end, exactly: true) ?? DescribeThing(sight, end, exactly: false);
    }

    public EUnit? FindPerson(Ray sight, float end = float.MaxValue)
    {
        EUnit? nearest = null;
        var offset = PersonSize;
        // Who lives in a base belongs to that, not to the world.
        List<EUnit> units = [];
        world.GetBelow(units);
        foreach (var unit in units)
        {
            if (unit is EVehicle || unit.GetIsVisible() < 0)
                continue;
            var toMiddle = unit.Position + Vector3.UnitY - sight.Origin;
            var along = Vector3.Dot(toMiddle, sight.Direction);
            var aside = (toMiddle - sight.Direction * along).Length();
            if (along > 0 && along < end && aside < offset)
                (nearest, offset) = (unit, aside);
        }
        return nearest;
    }

    private string? Describe(EUnit person) => person switch
    {
        ESoldier soldier => soldier.Describe(),
        EMPNPC { IsFollowing: true, Hero.Name: var name } => $"{name}, a neighbour, and with you.",
        EMPNPC { Hero.Name: var name } => $"{name}, a neighbour. The ferry office knows how to hire help.",
        _ => Find(person.Transform),
    };

    private string? DescribeThing(Ray sight, float end, bool exactly)
    {
        string? text = null;
        foreach (var drawn in Renderer.All)
            if (drawn is MeshRenderer thing && thing.Hit(sight, exactly, out var distance) && distance < end && Describe(thing, exactly) is { } found)
                (text, end) = (found, distance);
        return text;
    }

    private string? Describe(MeshRenderer thing, bool exactly) => (thing.SceneObject.GetAbove<ESlottable>() as MonoEntity ?? thing.SceneObject.GetAbove<ESlotBase>()) switch
    {
        null => Find(thing.Transform),
        // It lies flat, and shows between all that stands there.
        ESlotBase slot => exactly ? null : Find(slot.Transform) ?? words.GetValueOrDefault("Slot"),
        // They say themselves what they wait for.
        ECrate => null,
        EBuilding { IsBeingBuilt: true } site => $"{site.Name}. It is being built.",
        ETurret turret => turret.Describe(),
        var other => Find(other.Transform),
    };

    /// <summary>The words for a thing, whatever its number, or for what it is a part of.</summary>
    private string? Find(Transform? thing)
    {
        for (; thing is not null; thing = thing.Parent)
            if (words.TryGetValue(thing.SceneObject.Name.TrimEnd(Digits), out var text))
                return text;
        return null;
    }
}

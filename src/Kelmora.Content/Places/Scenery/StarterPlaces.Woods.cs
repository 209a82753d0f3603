using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Content.Places;

// Woods have a middle and an edge, and between them lies open land, so that the player can find his way.
internal sealed partial class StarterPlaces
{
    private const float WaterLine = -1.6f;

    private readonly Mesh[] _pines = [Plants.Pine(1), Plants.Pine(2)], _leaves = [Plants.Broadleaf(3), Plants.Broadleaf(4)],
        _birches = [Plants.Birch(11), Plants.Birch(12)];
    private readonly Mesh[] _dead = [Plants.DeadTree(13), Plants.DeadTree(14)], _bushes = [Plants.Bush(5), Plants.Bush(6)],
        _heath = [Plants.Heath(15), Plants.Heath(16)];
    private readonly Mesh _stone = Plants.Stone(7);

    private IEnumerable<object?> PlantWoods()
    {
        foreach (var wood in StarterWoods.All)
        {
            Plant(wood);
            yield return null;
        }

        ScatterStones();
        yield return null;
        ScatterLoners();
    }

    private void Plant(Wood wood)
    {
        var (trees, spacing) = wood.Growth switch
        {
            Growth.Pines => (_pines, 3.6f),
            Growth.Leaves => (_leaves, 4.7f),
            Growth.Birches => (_birches, 3.9f),
            Growth.Dead => (_dead, 5.2f),
            _ => (_leaves, 4.2f),
        };
        var count = (int)(MathF.PI * wood.Radius * wood.Radius / (spacing * spacing));
        for (var i = 0; i < count; i++)
        {
            // The trees stand evenly like the seeds of a sunflower, then are moved at random, with a glade here and
            // there.
            var (sin, cos) = MathF.SinCos(i * 2.399963f);
            var place = wood.Middle + new Vector2(sin, cos) * (wood.Radius * MathF.Sqrt((i + 0.5f) / count))
                + new Vector2(Spread(spacing * 1.5f), Spread(spacing * 1.5f));
            if (WildLand.Noise(place, 9, 20) < -0.33f || !IsFree(place, 2.6f))
                continue;
            var kinds = wood.Growth == Growth.Mixed && _random.Next(2) == 0 ? _pines : trees;
            Grow(kinds, place, 0.78f, 1.3f);
        }

        // Bushes grow at the edge of a wood, where the sun gets in.
        var undergrowth = wood.Growth == Growth.Dead ? _heath : _bushes;
        for (var i = 0; i < wood.Radius * 1.3f; i++)
        {
            var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
            var place = wood.Middle + new Vector2(sin, cos) * (wood.Radius * (0.85f + _random.NextSingle() * 0.35f));
            if (IsFree(place, 1))
                Grow(undergrowth, place, 0.8f, 1.5f);
        }
    }

    /// <summary>
    /// Adds rubble below the cliffs, the largest pieces nearest to them, and a few stones on the hills.
    /// </summary>
    private void ScatterStones()
    {
        foreach (var cliff in StarterLand.Plan.Cliffs)
            foreach (var (place, along) in new Course(cliff.Line).Walk(4.2f))
            {
                var away = 3 + _random.NextSingle() * _random.NextSingle() * 13;
                var at = place + RightOf(along) * away + along * Spread(4);
                if (IsFree(at, 1.4f))
                    Grow([_stone], at, 0.5f, 2.2f - away * 0.09f);
            }

        foreach (var (x, z, radius) in ((float, float, float)[])[(44, 112, 9), (106, 118, 7), (232, 138, 7), (282, 88, 6), (30, 62, 8), (70, 56, 9),
            (312, 126, 5), (246, 210, 6), (340, 72, 8)])
            for (var i = 0; i < radius; i++)
            {
                var at = new Vector2(x, z) + new Vector2(Spread(radius * 1.8f), Spread(radius * 1.8f));
                if (IsFree(at, 1.2f))
                    Grow([_stone], at, 0.7f, 2.2f);
            }
    }

    /// <summary>
    /// Adds small groups of plants in the open, each around a tree, a large bush or a stone. Between the groups, the
    /// land stays open as far as the player can see.
    /// </summary>
    private void ScatterLoners()
    {
        const float apart = 11;
        var size = StarterLand.Plan.Size;
        for (var x = apart / 2; x < size.X * 2; x += apart)
            for (var z = apart / 2; z < 240; z += apart)
            {
                var place = new Vector2(x + Spread(apart), z + Spread(apart));
                if (WildLand.Noise(place, 44, 22) < 0.12f || Array.Exists(StarterWoods.All, wood => Vector2.Distance(wood.Middle, place) < wood.Radius + 6)
                    || !IsFree(place, 2.6f))
                    continue;
                var luck = _random.NextSingle();
                Grow(luck < 0.25f ? _leaves : luck < 0.4f ? _birches : luck < 0.85f ? _bushes : [_stone], place, 0.9f, 1.5f);
                for (var i = _random.Next(4); i > 0; i--)
                {
                    var beside = place + new Vector2(Spread(6), Spread(6));
                    if (IsFree(beside, 1))
                        Grow(i == 1 ? _heath : _bushes, beside, 0.5f, 1.1f);
                }
            }
    }

    /// <summary>
    /// Removes plants that stand where something else is, or that would hide it from the player, who looks from the
    /// south.
    /// </summary>
    public void MakeRoom(MonoEntity?[] things)
    {
        // Behind a plant a little more land is hidden than it is tall.
        const float room = 3.6f, crown = 1.5f, hidden = 1.2f;
        for (var i = _plants.Transform.ChildCount - 1; i >= 0; i--)
        {
            var plant = _plants.Transform[i];
            var reach = plant.SceneObject.Get<MeshRenderer>()!.Bounds.Size.Y * hidden;
            if (Array.Exists(things, thing => thing is not null && IsInTheWay(thing.Position.XZ() - plant.Position.XZ())))
                plant.SceneObject.Destroy();

            bool IsInTheWay(Vector2 way) => way.LengthSquared() < room * room || MathF.Abs(way.X) < crown && way.Y > 0 && way.Y < reach;
        }
    }

    private void Grow(Mesh[] kinds, Vector2 place, float least, float most) =>
        Grow(kinds[_random.Next(kinds.Length)], place, _random.NextSingle() * 360, float.Lerp(least, most, _random.NextSingle()));

    private void Grow(Mesh plant, Vector2 place, float yaw, float size)
    {
        var thing = Stand(plant, place, yaw);
        thing.Transform.SetParent(_plants.Transform);
        thing.Transform.LocalScale = new(size);
    }

    /// <summary>Whether a plant may grow at a place.</summary>
    private bool IsFree(Vector2 place, float room)
    {
        foreach (var field in StarterLand.Plan.Fields)
            if (field.Bounds is var (min, max) && place.X > min.X && place.X < max.X && place.Y > min.Y && place.Y < max.Y)
                return false;
        return IsClear(place, room);
    }

    /// <summary>
    /// Whether a place is dry, fairly level, and off the roads, the bases, the yards and the ways of the horde.
    /// </summary>
    private bool IsClear(Vector2 place, float room)
    {
        var height = HeightAt(place);
        if (height < WaterLine + 1.2f || MathF.Abs(HeightAt(place + new Vector2(1.5f, 0)) - height) > 1.2f
            || MathF.Abs(HeightAt(place + new Vector2(0, 1.5f)) - height) > 1.2f)
            return false;
        foreach (var pad in StarterLand.Plan.Pads)
            if (Vector2.Distance(pad.Place, place) < pad.Radius + room)
                return false;
        foreach (var yard in _yards)
            if (Vector2.Distance(yard.Place, place) < yard.Radius + room / 2)
                return false;
        for (var i = 0; i < _roads.Length; i++)
            if (MathF.Abs(_roads[i].Find(place).Distance) < StarterLand.Plan.Roads[i].Width / 2 + room + 1)
                return false;
        for (var i = 0; i < _tracks.Length; i++)
            if (MathF.Abs(_tracks[i].Find(place).Distance) < StarterLand.Plan.Tracks[i].Width / 2 + room * 0.6f)
                return false;
        return !HordeRoads.IsNear(place, 2.4f + room * 0.6f);
    }
}

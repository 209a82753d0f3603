/*
 * Scatters trees, bushes and stones over the whole land. Each attempt draws a place, lets a
 * pattern of waves decide between tree and undergrowth, and asks IsFree whether the place will do.
 * The work is an iterator, so the caller sets the pace, and the yards have to be claimed before it
 * runs.
 */
using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Content.Places;

internal sealed partial class StarterPlaces
{
    private const float WaterLine = -1.6f;
    private const int PlantCount = 5200;
    private const int PlantsPerStep = 400;

    private IEnumerable<object?> PlantWoods()
    {
        Mesh[] trees = [Plants.Pine(1), Plants.Pine(2), Plants.Broadleaf(3), Plants.Broadleaf(4)];
        Mesh[] undergrowth = [Plants.Bush(5), Plants.Bush(6), Plants.Stone(7)];
        var size = _land.WorldSize.ToFloatVector2();
        for (var i = 0; i < PlantCount; i++)
        {
            // Also true for the first attempt, so 5200 attempts make 13 pauses.
            if (i % PlantsPerStep == 0)
                yield return null;
            var place = new Vector2(_random.NextSingle(), _random.NextSingle()) * size;
            var wood = MathF.Sin(place.X * 0.045f + 1) * MathF.Sin(place.Y * 0.05f + 2) + 0.35f * MathF.Sin(place.X * 0.13f) * MathF.Sin(place.Y * 0.11f);
            // A wave value of 0 gives a tree a chance of 0.25. From about 0.47 on it is certain,
            // and below about -0.16 there are none.
            var isTree = _random.NextSingle() < Scalar.Clamp01(wood * 1.6f + 0.25f);
            if (!isTree && _random.NextSingle() < 0.55f || !IsFree(place, isTree ? 3.2f : 1))
                continue;
            var kinds = isTree ? trees : undergrowth;
            var plant = Stand(kinds[_random.Next(kinds.Length)], place, _random.NextSingle() * 360);
            plant.Transform.LocalScale = new Vector3(0.75f + _random.NextSingle() * 0.55f);
        }
    }

    /// <summary>On dry, fairly level ground, off the roads, the bases and the yards.</summary>
    private bool IsFree(Vector2 place, float room)
    {
        // The lowest ground allowed is -0.4. Two more samples, 1.5 away along each axis, refuse
        // steep places.
        var height = HeightAt(place);
        if (height < WaterLine + 1.2f || MathF.Abs(HeightAt(place + new Vector2(1.5f, 0)) - height) > 1.2f || MathF.Abs(HeightAt(place + new Vector2(0, 1.5f)) - height) > 1.2f)
            return false;
        foreach (var pad in StarterLand.Plan.Pads)
            if (Vector2.Distance(pad.Place, place) < pad.Radius + room)
                return false;
        foreach (var yard in _yards)
            if (Vector2.Distance(yard.Place, place) < yard.Radius + room / 2)
                return false;
        // Both arrays are read with the same index, so _roads has to keep the order of the plan's
        // roads.
        for (var i = 0; i < _roads.Length; i++)
            if (MathF.Abs(_roads[i].Find(place).Distance) < StarterLand.Plan.Roads[i].Width / 2 + room + 1)
                return false;
        return true;
    }
}

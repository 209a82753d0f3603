using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora.Bases;

/// <summary>A viewer whose range changes smoothly.</summary>
internal struct SightRange
{
    private const float Speed = 10;

    private LOSSystem.Agent _agent;

    /// <summary>Brings the range one frame nearer to the target's. False once it is there.</summary>
    /// <param name="chance">A random number in [0, 1). It keeps the range moving when a step is less than a whole unit.</param>
    public bool Ease(LOSSystem? sight, int id, in LOSSystem.Agent target, float chance)
    {
        var old = _agent;
        var range = old.Data.RangeG;
        _agent = WithRange(target, range);
        if (range == target.Data.RangeG)
            return false;
        var eased = Easing.PowerEase(range, target.Data.RangeG, 2, Speed * Clock.FrameTime);
        var next = (ushort)Math.Clamp((int)(eased + chance), 0, ushort.MaxValue);
        if (next == range)
            return true;
        _agent = WithRange(target, next);
        sight?.RegisterAgent(id, old, false);
        sight?.RegisterAgent(id, _agent, true);
        return true;
    }

    public static LOSSystem.Agent MakeAgent(Vector3 position, float range, float altitude, float height) =>
        new(new(LOSSystem.WorldToLos(new(position.X, position.Z)), LOSSystem.WorldToLosRange(range),
            LOSSystem.WorldToLosAltitude(altitude), (byte)LOSSystem.WorldToLosAltitude(height)), 0);

    private static LOSSystem.Agent WithRange(in LOSSystem.Agent agent, ushort range) => agent with { Data = agent.Data with { RangeG = range } };
}

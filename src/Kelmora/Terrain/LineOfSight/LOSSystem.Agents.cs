namespace Kelmora.Terrain;

// Viewers come, move and go. One of a side that doesn't exist does nothing.
public partial class LOSSystem
{
    /// <summary>Lets a viewer see under an id of its own, or ends that. A known id keeps what it was registered with.</summary>
    public void RegisterAgent(int id, Agent agent, bool enable)
    {
        if (!TryGetContext(agent.Team, out var context))
            return;
        CompleteUpdate();
        // Whoever ends it may no longer know where it stood.
        if (context.Agents.TryGetValue(id, out var known))
            MarkAgentDirty(known);
        if (enable)
            context.Agents.TryAdd(id, agent.Data);
        else
            context.Agents.Remove(id);
        context.DirtyCount++;
        MarkAgentDirty(agent.Data);
    }

    /// <summary>A viewer moved.</summary>
    public void UpdateAgentPosition(int agentId, int contextId, Vector3 position) =>
        UpdateAgentPosition(agentId, contextId, WorldToLos(new(position.X, position.Z)), WorldToLosAltitude(position.Y));

    /// <inheritdoc cref="UpdateAgentPosition(int, int, Vector3)"/>
    public void UpdateAgentPosition(int agentId, int contextId, Int2 positionG, short altitudeG) =>
        UpdateAgent(agentId, contextId, GetAgentData(agentId, contextId) with { PositionG = positionG, AltitudeG = altitudeG });

    /// <summary>Anything about a viewer changed.</summary>
    public void UpdateAgent(int agentId, int contextId, Agent.LOSData data)
    {
        if (!TryGetContext(contextId, out var context))
            return;
        var old = GetAgentData(agentId, contextId);
        if (data == old)
            return;
        CompleteUpdate();
        MarkAgentDirty(old);
        context.Agents[agentId] = data;
        context.DirtyCount++;
        MarkAgentDirty(data);
    }

    /// <summary>All zeros when nobody sees under this id.</summary>
    public Agent.LOSData GetAgentData(int agentId, int contextId) =>
        TryGetContext(contextId, out var context) && context.Agents.TryGetValue(agentId, out var data) ? data : default;

    private bool TryGetContext(int team, [NotNullWhen(true)] out LOSContext? context)
    {
        context = (uint)team < (uint)Contexts.Length && Contexts[team].IsValid ? Contexts[team] : null;
        return context is not null;
    }

    private void MarkAgentDirty(in Agent.LOSData agent) => _agentDirty = Union(_agentDirty, AreaOf(agent));

    /// <summary>The area of all that a viewer may see, from the map's origin.</summary>
    private RectInt AreaOf(in Agent.LOSData agent)
    {
        var reach = agent.RangeG + RangeSpread + 1;
        var (x, y) = agent.PositionG - WorldOffsetG;
        return new(x - reach, y - reach, 2 * reach, 2 * reach);
    }
}

namespace Kelmora.Terrain;

// Adds, moves and removes viewers. Calls for a side that doesn't exist do nothing.
public partial class LOSSystem
{
    /// <summary>Adds a viewer under an id of his own, or removes him. An id that is known already keeps its data.</summary>
    public void RegisterAgent(int id, Agent agent, bool enable)
    {
        if (!TryGetContext(agent.Team, out var context))
            return;
        CompleteUpdate();
        // When a viewer is removed, the caller may no longer know where he stood.
        if (context.Agents.TryGetValue(id, out var known))
            MarkAgentDirty(known);
        if (enable)
            context.Agents.TryAdd(id, agent.Data);
        else
            context.Agents.Remove(id);
        context.DirtyCount++;
        MarkAgentDirty(agent.Data);
    }

    /// <summary>Changes the position of a viewer.</summary>
    public void UpdateAgentPosition(int agentId, int contextId, Vector3 position) =>
        UpdateAgentPosition(agentId, contextId, WorldToLos(new(position.X, position.Z)), WorldToLosAltitude(position.Y));

    /// <inheritdoc cref="UpdateAgentPosition(int, int, Vector3)"/>
    public void UpdateAgentPosition(int agentId, int contextId, Int2 positionG, short altitudeG) =>
        UpdateAgent(agentId, contextId, GetAgentData(agentId, contextId) with { PositionG = positionG, AltitudeG = altitudeG });

    /// <summary>Changes the data of a viewer.</summary>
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

    /// <summary>The data of a viewer; all zero when there is none with this id.</summary>
    public Agent.LOSData GetAgentData(int agentId, int contextId) =>
        TryGetContext(contextId, out var context) && context.Agents.TryGetValue(agentId, out var data) ? data : default;

    private bool TryGetContext(int team, [NotNullWhen(true)] out LOSContext? context)
    {
        context = (uint)team < (uint)Contexts.Length && Contexts[team].IsValid ? Contexts[team] : null;
        return context is not null;
    }

    private void MarkAgentDirty(in Agent.LOSData agent) => _agentDirty = Union(_agentDirty, AreaOf(agent));

    /// <summary>The area in which a viewer may see anything, from the map's origin.</summary>
    private RectInt AreaOf(in Agent.LOSData agent)
    {
        var reach = agent.RangeG + RangeSpread + 1;
        var (x, y) = agent.PositionG - WorldOffsetG;
        return new(x - reach, y - reach, 2 * reach, 2 * reach);
    }
}

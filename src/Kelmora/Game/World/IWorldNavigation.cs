namespace Kelmora;

/// <summary>Where units can walk.</summary>
public interface IWorldNavigation
{
    /// <summary>The nearest such point within the range.</summary>
    bool Sample(Vector3 position, float range, out Vector3 nearest, out Vector3 normal);

    /// <summary>Where a walker of a kind comes to that moves from a point of it, stopping at its edges.</summary>
    Vector3 MoveAlong(Vector3 from, Vector3 movement, int agentId);
}

/*
 * Holds the soldiers in a list whose order matters: the first gives the squad its position, and in
 * ESoldier the later ones make room for the earlier.
 */
using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>The player's soldiers, the hero first.</summary>
[StandIn]
public class Squad : Component, ISerializable
{
    private readonly List<ESoldier> _soldiers = [];

    public IReadOnlyList<ESoldier> Soldiers => _soldiers;

    public Play? Play { get; private set; }

    public virtual void Initialise(Play play) => Play = play;

    public void RegisterSolider(ESoldier soldier, bool enable) => _soldiers.AddRemove(soldier, enable);

    /// <summary>
    /// An empty squad gives the zero vector, not an error.
    /// </summary>
    public Vector3 GetPosition() => _soldiers.Count > 0 ? _soldiers[0].Position : default;

    /// <summary>Cancels every order.</summary>
    public virtual void ClearTasks() { }

    public virtual void Serialize(JBScope scope) { }
}

namespace Kelmora.Bases;

/// <summary>Holds something until it is opened.</summary>
[StandIn]
public class ECrate : MonoEntity
{
    /// <summary>Draws the player's eye to it.</summary>
    public virtual void PlayBounce() { }
}

namespace Kelmora.Bases;

/// <summary>Holds something until it is opened.</summary>
[StandIn]
public class ECrate : EBuilding
{
    /// <summary>What it opens into; none for a random turret.</summary>
    public MonoEntity? ItemTemplate;

    /// <summary>The level that the item gets; -1 leaves the template's.</summary>
    public int ItemLevel = -1;

    public virtual bool CanBeOpened() => false;
    public virtual void ForceOpen() { }
    public virtual void SetItemTemplate(MonoEntity? template) => ItemTemplate = template;

    /// <summary>Draws the player's eye to it.</summary>
    public virtual void MakeSpecial() { }
}

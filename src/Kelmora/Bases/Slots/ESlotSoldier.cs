using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>The place where a soldier stands to build, repair or keep watch.</summary>
public class ESlotSoldier : ESlotBase
{
    public override bool AcceptsEntity(AcceptEntityInfo info) => info.Entity is ESoldier;
}

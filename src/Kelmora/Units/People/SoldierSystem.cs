namespace Kelmora.Units;

/// <summary>A place for the data of many soldiers. Nothing fills it yet.</summary>
public sealed class SoldierSystem : Component
{
    [NotAuthored] public NativeList<SoldierData> Data;

    public struct SoldierData;
}

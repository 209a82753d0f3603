namespace Kelmora.Bases;

/// <summary>A building with an amount, which panels show in place of "{{Amount}}".</summary>
public interface IEntityWithAmount
{
    double GetAmount(ESlotBase? slot);
}

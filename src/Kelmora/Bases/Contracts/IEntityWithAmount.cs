namespace Kelmora.Bases;

/// <summary>Has an amount, which panels show in place of "{{Amount}}".</summary>
public interface IEntityWithAmount
{
    double GetAmount(ESlotBase? slot);
}

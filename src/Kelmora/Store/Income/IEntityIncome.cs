namespace Kelmora.Store;

/// <summary>Earns while it is in the world.</summary>
public interface IEntityIncome
{
    ResourceSet GetIncomePerMinute();
}

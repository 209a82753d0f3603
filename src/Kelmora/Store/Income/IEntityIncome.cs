namespace Kelmora.Store;

/// <summary>An entity that earns income while it is in the world.</summary>
public interface IEntityIncome
{
    ResourceSet GetIncomePerMinute();
}

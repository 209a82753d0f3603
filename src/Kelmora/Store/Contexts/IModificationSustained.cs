namespace Kelmora.Store;

/// <summary>Changes the state of a store without being bought there, for example a working building.</summary>
public interface IModificationSustained
{
    bool Apply(StoreContext context);
}

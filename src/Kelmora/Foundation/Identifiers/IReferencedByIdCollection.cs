namespace Kelmora.Foundation;

/// <summary>Owns elements <typeparamref name="S"/> and hands out references <typeparamref name="T"/> to them.</summary>
public interface IReferencedByIdCollection<S, T>
    where S : IReferencableById
    where T : IReferencedById
{
    IList<S> GetItems();
}

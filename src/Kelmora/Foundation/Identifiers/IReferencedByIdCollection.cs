namespace Kelmora.Foundation;

/// <summary>
/// Owns a list of elements <typeparamref name="S"/>, to which references <typeparamref name="T"/> refer.
/// </summary>
public interface IReferencedByIdCollection<S, T>
    where S : IReferencableById
    where T : IReferencedById
{
    IList<S> GetItems();
}

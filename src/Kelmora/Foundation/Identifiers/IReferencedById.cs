namespace Kelmora.Foundation;

/// <summary>Refers to an element of an owner's list; see <see cref="ReferencedByIdExt"/>.</summary>
public interface IReferencedById
{
    /// <summary>The element's id in the low half, the place where it was last seen in the high half.</summary>
    int IdData { get; set; }
}

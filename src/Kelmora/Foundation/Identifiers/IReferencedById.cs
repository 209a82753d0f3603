namespace Kelmora.Foundation;

/// <summary>A reference to an element of another object's list; see <see cref="ReferencedByIdExt"/>.</summary>
public interface IReferencedById
{
    /// <summary>
    /// The element's id in the lower 16 bits, and the index at which it was last found in the upper 16.
    /// </summary>
    int IdData { get; set; }
}

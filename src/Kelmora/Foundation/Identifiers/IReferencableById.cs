namespace Kelmora.Foundation;

/// <summary>An element of another object's list that can be found again by its id.</summary>
public interface IReferencableById
{
    short Id { get; }
}

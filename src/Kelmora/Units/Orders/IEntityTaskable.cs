namespace Kelmora.Units;

/// <summary>A unit that carries out orders.</summary>
public interface IEntityTaskable
{
    Task? Task { get; }
    void SetTask(Task? task);
}

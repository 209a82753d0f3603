namespace Kelmora.Units;

/// <summary>Carries out orders.</summary>
public interface IEntityTaskable
{
    Task? Task { get; }
    void SetTask(Task? task);
}

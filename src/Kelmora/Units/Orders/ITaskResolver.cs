namespace Kelmora.Units;

/// <summary>An order that stands for others: it decides which of them a unit carries out.</summary>
public interface ITaskResolver
{
    Task? ResolveTask(MonoEntity source);
}

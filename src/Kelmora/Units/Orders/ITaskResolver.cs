namespace Kelmora.Units;

/// <summary>An order that stands for others: it says which one a unit really does.</summary>
public interface ITaskResolver
{
    Task? ResolveTask(MonoEntity source);
}

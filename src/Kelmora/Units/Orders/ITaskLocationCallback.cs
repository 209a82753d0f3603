namespace Kelmora.Units;

/// <summary>An order whose place may move.</summary>
public interface ITaskLocationCallback
{
    event Action<Task, Vector3>? OnLocationChanged;
}

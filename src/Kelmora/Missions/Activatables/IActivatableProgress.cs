namespace Kelmora.Missions;

/// <summary>Takes its time to be activated.</summary>
public interface IActivatableProgress
{
    bool IsInProgress { get; }
}

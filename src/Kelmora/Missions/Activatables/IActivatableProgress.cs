namespace Kelmora.Missions;

/// <summary>A thing that takes some time to be activated.</summary>
public interface IActivatableProgress
{
    bool IsInProgress { get; }
}

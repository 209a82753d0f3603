using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>Has a view of its own that can be exchanged: a base, or one of its stages.</summary>
public interface IBaseSegmentCamera
{
    ICameraProvider? GetActiveCamera();
    void SetActiveCamera(ICameraProvider? provider);
}

using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>A base, or one of its stages, with a camera that can be exchanged.</summary>
public interface IBaseSegmentCamera
{
    ICameraProvider? GetActiveCamera();
    void SetActiveCamera(ICameraProvider? provider);
}

namespace Kelmora.Input;

/// <summary>A view, and a point in its own space that a blend keeps in sight.</summary>
public readonly record struct CameraFocal(CameraData Camera, Vector3 Focus, float Scale);

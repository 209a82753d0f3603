namespace Kelmora.Engine;

/// <summary>
/// The order numbers of the engine's own components in a frame; see <see cref="FrameOrderAttribute"/>. The game's
/// components run between them.
/// </summary>
public static class EngineOrders
{
    public const float Canvases = -5000;
    public const float PointerEvents = -100;
    public const float TextInputs = -50;

    public const float Animators = 60;
    public const float Clips = 61;
    public const float Timelines = 62;
    public const float Particles = 500;
    public const float Labels = 510;
}

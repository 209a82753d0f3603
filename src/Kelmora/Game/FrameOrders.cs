namespace Kelmora;

/// <summary>
/// The order in which components are called in a frame: first all <c>OnFrame</c> callbacks in this order, then all
/// <c>OnAfterFrame</c> callbacks in the same order. Components without an order have 0.
/// </summary>
/// <remarks>
/// When to use which callback: <c>OnFrame</c> for a component that moves by itself; a <see cref="SystemBase"/> for a
/// system that runs on the world's clock, also for the time in which the player was away;
/// <see cref="ISystemUpdatable"/> for an entity that needs that clock for a while; <see cref="Play.OnUpdate"/> and
/// <see cref="Play.OnLateUpdate"/> for an object that is no component and has to run after the world's step;
/// <see cref="Invokables"/> for a single call at the end of this frame; <see cref="Component.Run"/> for a sequence over
/// several frames; <c>async</c> for a sequence that waits for an answer; an event for something that seldom happens.
/// </remarks>
public static class FrameOrders
{
    public const float PageCamera = -5001;
    public const float Canvases = EngineOrders.Canvases;

    /// <summary>
    /// The touch surface stores the previous state of fingers and buttons here, before the new events arrive.
    /// </summary>
    public const float Touches = -2000;
    public const float PointerEvents = EngineOrders.PointerEvents;
    public const float TextInputs = EngineOrders.TextInputs;

    /// <summary>Gestures are turned into orders, selections and payments here, and vehicles read the sticks.</summary>
    public const float Hands = -1;

    public const float Game = -0.5f;

    /// <summary>The step of the world.</summary>
    public const float Play = 0;
    public const float World = 1;

    /// <summary>Moving pages. After the frame also health bars, selection rings and reticles.</summary>
    public const float Marks = 10;
    public const float BackRequests = 50;
    public const float Animators = EngineOrders.Animators;
    public const float PlayCamera = 95;

    /// <summary>After the frame, the position of the real camera is set here.</summary>
    public const float CameraStack = 99;

    /// <summary>Everything that depends on what the camera sees, such as the horde and the lamps.</summary>
    public const float InView = 100;
    public const float Decorations = 110;

    /// <summary>
    /// The rings around buttons that the player should press. They set the positions of the arrows that follow.
    /// </summary>
    public const float TapRings = 140;
    public const float EdgeArrows = 150;
    public const float Flashes = 160;
    public const float Overlays = 200;
    public const float Particles = EngineOrders.Particles;
    public const float Land = 1000;
    public const float CoveredByPages = 3000;
}

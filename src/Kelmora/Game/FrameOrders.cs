namespace Kelmora;

/// <summary>
/// The order of a frame, in one place. Every frame all <c>OnFrame</c> callbacks run in this order, then all
/// <c>OnAfterFrame</c> callbacks run in it once more; those without an order stand at 0.
/// </summary>
/// <remarks>
/// Which of the ways to be called suits what: <c>OnFrame</c> for what moves by itself; a <see cref="SystemBase"/> for what
/// lives on the game's clock, also while nobody watches; <see cref="ISystemUpdatable"/> for an entity that needs the clock
/// for a while; <see cref="Play.OnUpdate"/> and <see cref="Play.OnLateUpdate"/> for what belongs to the world's step without
/// being a component; <see cref="Invokables"/> for "once, at the end of this frame"; <see cref="Component.Run"/> for a story
/// over several frames; <c>async</c> for one that waits for an answer; an event for what seldom happens.
/// </remarks>
public static class FrameOrders
{
    public const float PageCamera = -5001;
    public const float Canvases = EngineOrders.Canvases;

    /// <summary>Where fingers and buttons were, before they are told anew.</summary>
    public const float Touches = -2000;
    public const float PointerEvents = EngineOrders.PointerEvents;
    public const float TextInputs = EngineOrders.TextInputs;

    /// <summary>One interaction for each gesture: orders, selections and payments happen here. Vehicles hear the sticks.</summary>
    public const float Hands = -1;

    public const float Game = -0.5f;

    /// <summary>The world's step.</summary>
    public const float Play = 0;
    public const float World = 1;

    /// <summary>Pages on the move; after the frame bars, rings and reticles.</summary>
    public const float Marks = 10;
    public const float BackRequests = 50;
    public const float Animators = EngineOrders.Animators;
    public const float PlayCamera = 95;

    /// <summary>After the frame the one real camera is written here.</summary>
    public const float CameraStack = 99;

    /// <summary>Whatever depends on what is in view: the horde, the lamps.</summary>
    public const float InView = 100;
    public const float Decorations = 110;

    /// <summary>The rings around what is to be pressed. They place the arrows that come after them.</summary>
    public const float TapRings = 140;
    public const float EdgeArrows = 150;
    public const float Flashes = 160;
    public const float Overlays = 200;
    public const float Particles = EngineOrders.Particles;
    public const float Land = 1000;
    public const float CoveredByPages = 3000;
}

using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>A part of the HUD. It reaches the game through the <see cref="UIPlay"/>.</summary>
public abstract class UIPlayComponent : Component
{
    public UIPlay? PlayUI => UIPlay.Instance;
    public Canvas? Canvas => PlayUI?.Canvas;
    public Play? Play => PlayUI?.Play;
    public World? World => Play?.World;

    public void RegisterOnPlay(Action<Play, bool> callback, bool enable) => PlayUI?.RegisterOnPlay(callback, enable);
    public void RegisterOnWorld(Action<World, bool> callback, bool enable) => PlayUI?.RegisterOnWorld(callback, enable);
}

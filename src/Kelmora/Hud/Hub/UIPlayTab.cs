using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>A tab in the HUD. It reaches the game through the <see cref="UIPlay"/>.</summary>
public abstract class UIPlayTab : UITab
{
    public virtual UIPlay? PlayUI => UIPlay.Instance;
    public Play? Play => PlayUI?.Play;
    public World? World => Play?.World;

    public void RegisterOnPlay(Action<Play, bool> callback, bool enable) => PlayUI?.RegisterOnPlay(callback, enable);
    public void RegisterOnWorld(Action<World, bool> callback, bool enable) => PlayUI?.RegisterOnWorld(callback, enable);
}

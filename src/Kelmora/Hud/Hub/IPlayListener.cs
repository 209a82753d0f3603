namespace Kelmora.Hud;

/// <summary>Hears which game the interface shows.</summary>
public interface IPlayListener
{
    void RegisterPlay(Play play, bool enable);
}

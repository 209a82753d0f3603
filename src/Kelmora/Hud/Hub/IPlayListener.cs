namespace Kelmora.Hud;

/// <summary>An object that is told which game the interface shows.</summary>
public interface IPlayListener
{
    void RegisterPlay(Play play, bool enable);
}

namespace Kelmora.Hud;

/// <summary>An event that happens after a few seconds, or sooner when the player clicks often enough.</summary>
public interface IQuickTimeEvent
{
    void NotifyAction(MonoEntity source);
}

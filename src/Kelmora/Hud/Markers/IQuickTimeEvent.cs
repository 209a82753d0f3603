namespace Kelmora.Hud;

/// <summary>Something that happens by itself after a few seconds, or as soon as the player has pressed often enough.</summary>
public interface IQuickTimeEvent
{
    void NotifyAction(MonoEntity source);
}

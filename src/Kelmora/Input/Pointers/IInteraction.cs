namespace Kelmora.Input;

/// <summary>Something that a gesture can do to the game. It owns the gesture until that ends or is cancelled.</summary>
public interface IInteraction
{
    /// <summary>Takes a gesture; returns false to refuse it.</summary>
    bool OnBegin(Performance performance);

    /// <summary>Called in every frame while this owns the gesture.</summary>
    void OnUpdate(Performance performance);

    /// <summary>Called when the gesture is cancelled.</summary>
    void OnCancel(Performance performance);

    /// <summary>Called when the gesture ends without being cancelled.</summary>
    void OnEnd(Performance performance);
}

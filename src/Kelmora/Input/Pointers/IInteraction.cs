namespace Kelmora.Input;

/// <summary>Something that a gesture can do to the game. It owns the gesture until that ends or is taken away.</summary>
public interface IInteraction
{
    /// <summary>Takes the gesture; false refuses it.</summary>
    bool OnBegin(Performance performance);

    /// <summary>Every frame while it owns the gesture.</summary>
    void OnUpdate(Performance performance);

    /// <summary>The gesture was taken away.</summary>
    void OnCancel(Performance performance);

    /// <summary>The gesture came to its own end.</summary>
    void OnEnd(Performance performance);
}

namespace Kelmora.Units;

/// <summary>A thing that can be used only at times.</summary>
public interface IInteractableEnabled
{
    bool CanInteract(MonoEntity? source);
}

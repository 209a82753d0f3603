namespace Kelmora.Units;

/// <summary>Can be used only at times.</summary>
public interface IInteractableEnabled
{
    bool CanInteract(MonoEntity? source);
}

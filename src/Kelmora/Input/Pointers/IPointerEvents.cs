namespace Kelmora.Input;

/// <summary>Is told when pointers appear and disappear.</summary>
public interface IPointerEvents
{
    void RegisterPointer(Pointer pointer, bool enable);
}

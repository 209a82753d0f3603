namespace Kelmora.Input;

/// <summary>Hears which pointers come and go.</summary>
public interface IPointerEvents
{
    void RegisterPointer(Pointer pointer, bool enable);
}

namespace Kelmora;

/// <summary>Can ask <see cref="Invokables"/> for one call at the end of the frame's updates.</summary>
public interface IInvokable
{
    void OnInvoke();
}

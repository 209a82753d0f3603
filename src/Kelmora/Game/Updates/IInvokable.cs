namespace Kelmora;

/// <summary>
/// An object that can request one call at the end of the frame's updates, from <see cref="Invokables"/>.
/// </summary>
public interface IInvokable
{
    void OnInvoke();
}

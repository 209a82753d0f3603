namespace Kelmora;

/// <summary>
/// A registration with a <see cref="CallbackList"/>. Disposing it removes the callback from the list.
/// </summary>
public struct UpdateBinding : IDisposable
{
    public CallbackList? BoundList;
    public CallbackList.UpdateItem Update;

    public static UpdateBinding Invalid => default;
    public readonly bool IsValid => Update.IsValid;

    public void Dispose()
    {
        if (IsValid)
            BoundList!.Deregister(ref Update);
    }
}

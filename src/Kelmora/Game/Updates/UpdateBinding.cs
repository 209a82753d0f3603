namespace Kelmora;

/// <summary>The hold on one callback of a <see cref="CallbackList"/>; dispose to leave.</summary>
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

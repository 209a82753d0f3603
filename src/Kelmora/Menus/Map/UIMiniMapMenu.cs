namespace Kelmora.Menus;

/// <summary>The small map in the corner.</summary>
[StandIn]
public class UIMiniMapMenu : Component
{
    public event Action<bool>? OnNavigate;

    public bool IsOpen { get; protected set; }

    public virtual void ToggleOpen()
    {
        IsOpen = !IsOpen;
        OnNavigate?.Invoke(IsOpen);
    }
}

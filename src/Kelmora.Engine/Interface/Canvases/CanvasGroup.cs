namespace Kelmora.Engine.Interface;

/// <summary>
/// Fades everything on its object and below, switches its controls off, or lets the pointer pass through.
/// </summary>
public sealed class CanvasGroup : Component
{
    /// <summary>Multiplies the alpha of all graphics on the object and below.</summary>
    [Authored]
    public float Alpha { get; set => Change(ref field, value); } = 1;

    /// <summary>False to switch off all controls on the object and below.</summary>
    [Authored]
    public bool Interactable { get; set => Change(ref field, value); } = true;

    /// <summary>False to let the pointer pass through everything on the object and below.</summary>
    [Authored]
    public bool BlocksHits
    {
        get;
        set
        {
            if (value && !field)
                ((RectTransform)Transform).CameAt = Clock.UnscaledNow;
            Change(ref field, value);
        }
    } = true;

    /// <summary>True to ignore the settings of all groups above this one.</summary>
    [Authored]
    public bool IgnoresGroupsAbove { get; set => Change(ref field, value); }

    /// <summary>
    /// In camera mode, true to draw everything on the object and below behind the models in the interface.
    /// </summary>
    [Authored]
    public bool IsBackdrop { get; set => Change(ref field, value); }

    /// <summary>The product of the alpha of all groups on an object and above it.</summary>
    public static float AlphaAbove(Transform? at)
    {
        var alpha = 1f;
        for (; at is not null; at = at.Parent)
            if (at is RectTransform { Group: { IsLive: true } group })
            {
                alpha *= group.Alpha;
                if (group.IgnoresGroupsAbove)
                    break;
            }
        return alpha;
    }

    /// <summary>Whether the groups on an object and above it allow its controls to be used.</summary>
    public static bool IsInteractableAt(Transform? at)
    {
        for (; at is not null; at = at.Parent)
            if (at is RectTransform { Group: { IsLive: true } group })
            {
                if (!group.Interactable)
                    return false;
                if (group.IgnoresGroupsAbove)
                    break;
            }
        return true;
    }

    protected override void OnEnable() => PageChanges.Count++;
    protected override void OnDisable() => PageChanges.Count++;

    private static void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        PageChanges.Count++;
    }
}

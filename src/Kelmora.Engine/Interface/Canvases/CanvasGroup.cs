namespace Kelmora.Engine.Interface;

/// <summary>Fades, blocks and silences everything on its object and below.</summary>
public sealed class CanvasGroup : Component
{
    /// <summary>Multiplies the alpha of all graphics below.</summary>
    [Authored]
    public float Alpha { get; set => Change(ref field, value); } = 1;

    /// <summary>Controls below answer only while all groups above them are interactable.</summary>
    [Authored]
    public bool Interactable { get; set => Change(ref field, value); } = true;

    /// <summary>Off, the pointer goes through everything below.</summary>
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

    /// <summary>What is above has no say here.</summary>
    [Authored]
    public bool IgnoresGroupsAbove { get; set => Change(ref field, value); }

    /// <summary>In camera mode, drawn behind the models that stand in the interface.</summary>
    [Authored]
    public bool IsBackdrop { get; set => Change(ref field, value); }

    /// <summary>The product of all groups on an object and above.</summary>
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

    /// <summary>Whether all groups on an object and above let controls answer.</summary>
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

using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>
/// The page on which the player dresses the hero. A copy of the hero tries the clothes on; he himself wears them once the page
/// closes or the game is saved. The rows and grids on the page follow changes by <see cref="OnItemRegistered"/>.
/// </summary>
public partial class UIPlayerCustomizer : UIPage, IGUIRequire3D, IGUIRestsWorld, IBeginDragHandler, IDragHandler
{
    private const int WornPriority = 100;
    private const float PanelDuration = 0.3f;

    // How many degrees the hero turns when the player drags over the whole width of the screen.
    private const float TurnByScreen = 540;

    /// <summary>The panel with the controls, which zooms in and out.</summary>
    public RectTransform? Panel;

    /// <summary>The place where the figure stands.</summary>
    public RectTransform? DisplayPivot;

    private readonly HashSet<CustomizableItem> _selectedItems = [];

    // What the player has put on or taken off since the page opened. The hero's other things can change meanwhile: a mission takes
    // back what he carried.
    private readonly HashSet<CustomizableItem> _changedItems = [];

    private CustomizableModel? _preview;
    private int[] _selectedColors = [];
    private bool _isPreviewDirty;

    /// <summary>Raised with an item, and true when it was put on or false when it was taken off.</summary>
    public event Action<CustomizableItem, bool>? OnItemRegistered;

    /// <summary>The catalogue of clothes.</summary>
    public CustomizableIds? Collection { get; private set; }

    private static ESoldier? Hero => Game.Instance?.Play.World?.Soldier is { } hero && hero.IsAlive() ? hero : null;

    public bool GetItemEnabled(CustomizableItem item) => _selectedItems.Contains(item);

    public void SetItemEnabled(CustomizableItem? item, bool enable)
    {
        if (item is null || _selectedItems.Contains(item) == enable)
            return;
        _selectedItems.AddRemove(item, enable);
        _changedItems.Add(item);
        if (_preview.IsAlive())
            _preview.RegisterItem(item, WornPriority, enable);
        OnItemRegistered.Each(listener => listener(item, enable));
        MarkInstanceDirty();
    }

    /// <summary>Takes off everything that would be worn in the same place as an item.</summary>
    public void ClearConflictItem(CustomizableItem item)
    {
        foreach (var worn in (CustomizableItem[])[.. _selectedItems])
            if (!ReferenceEquals(worn, item) && GetIsInConflict(worn, item))
                SetItemEnabled(worn, false);
    }

    public int GetColorIndex(string channel) =>
        Collection?.GetChannelId(channel) is >= 0 and var index && index < _selectedColors.Length ? _selectedColors[index] : 0;

    public void SetColorChannel(string channel, int index)
    {
        if (Collection?.GetChannelId(channel) is not (>= 0 and var place) || place >= _selectedColors.Length)
            return;
        _selectedColors[place] = index;
        MarkInstanceDirty();
    }

    /// <summary>Whether any visible part uses the colour of a channel.</summary>
    public bool GetIsColorChannelActive(string channel)
    {
        if (!_preview.IsAlive())
            return false;
        using var parts = new StaticList<CustomizablePart>();
        _preview.EnumerateActiveParts(parts.Items);
        foreach (var part in parts.Items)
            if (part.ColorChannel == channel)
                return true;
        return false;
    }

    /// <summary>Whether the figure wears all parts of an item.</summary>
    public bool FindIfItemEnabled(CustomizableItem item)
    {
        if (!_preview.IsAlive())
            return false;
        using var worn = new StaticList<CustomizablePart>();
        _preview.EnumerateParts(worn.Items);
        return Array.TrueForAll(item.Parts, worn.Contains);
    }

    /// <summary>
    /// The name of what the figure wears in the place of a category, such as his own clothes or his equipment. Null when he wears
    /// nothing there.
    /// </summary>
    public string? FindWorn(CustomizableCategory kind)
    {
        if (!_preview.IsAlive())
            return null;
        using var seen = new StaticList<CustomizablePart>();
        _preview.EnumerateActiveParts(seen.Items);
        foreach (var item in kind.Items)
            foreach (var part in item.Parts)
                foreach (var worn in seen.Items)
                    if (Array.Exists(part.ExclusiveChannels, channel => Array.IndexOf(worn.WriteChannels, channel) >= 0))
                        return worn.Mesh?.GetObjectNoLoad()?.Name;
        return null;
    }

    public virtual void OnBeginDrag(PointerEvent pointer) { }

    /// <summary>Turns the figure, because some items are worn on the back.</summary>
    public virtual void OnDrag(PointerEvent pointer) =>
        DisplayPivot?.LocalRotation = Turn.About(Vector3.UnitY, pointer.Delta.X / InputState.ScreenWidth * TurnByScreen) * DisplayPivot.LocalRotation;

    public void MarkInstanceDirty() => _isPreviewDirty = true;

    private static bool GetIsInConflict(CustomizableItem worn, CustomizableItem item)
    {
        foreach (var part in item.Parts)
            foreach (var other in worn.Parts)
                if (part.Priority >= 0 && other.Priority >= 0
                    && Array.Exists(part.ExclusiveChannels, channel => Array.IndexOf(other.ExclusiveChannels, channel) >= 0))
                    return true;
        return false;
    }
}

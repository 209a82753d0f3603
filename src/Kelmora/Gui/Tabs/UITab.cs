using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A page that shares its frame with others. Its <see cref="GUITabManager"/> slides it in and out.</summary>
public class UITab : UIPage
{
    private const string NamePrefix = "TAB_";

    public TabConfigData TabConfig = new();

    /// <summary>The tab's layout in its frame while nothing moves.</summary>
    [NotAuthored] public RectTransformInfo? RTInfo;

    private int _dismissedNotifC = -1;
    private bool _hasNotifications;

    /// <summary>The controls that belong to a tab. Each of them can be null.</summary>
    public sealed class TabConfigData
    {
        /// <summary>The button that opens the tab.</summary>
        public Button? Button;
        public Button? CloseButton;
        public Text? Title;
        public ScrollView? ScrollRect;

        /// <summary>The icon that is shown while a closed tab has something new.</summary>
        public SceneObject? ICO_Notification;

        /// <summary>The mask that cuts the tab off while it slides.</summary>
        public RectMask? TabMask;
    }

    /// <summary>The name as the player reads it, without the prefix "TAB_".</summary>
    public override string Name
    {
        get => base.Name is var name && name.StartsWith(NamePrefix, StringComparison.Ordinal) ? name[NamePrefix.Length..] : name;
        set => base.Name = value;
    }

    public new GUITabManager? Manager => base.Manager as GUITabManager;

    public bool IsAvailable => TabConfig.Button?.Interactable != false;

    public void SetEnabled(bool enabled)
    {
        if (TabConfig.Button is { } button)
            button.Interactable = enabled;
    }

    /// <summary>Makes the tab inactive. It stays visible until it has slid out.</summary>
    public override void Deactivate() => Deactivate_NoDisable();

    /// <summary>The number of things in the tab that the player may not have seen.</summary>
    public virtual int GetNotificationCount() => 0;

    /// <summary>Called by the manager in every frame, even while the tab is closed.</summary>
    public virtual void BGUpdate()
    {
        if (TabConfig.ICO_Notification is not { } icon)
            return;
        var count = GetNotificationCount();
        _dismissedNotifC = _dismissedNotifC < 0 ? 0 : Math.Min(_dismissedNotifC, count);
        _hasNotifications = _dismissedNotifC < count;
        icon.Active = _hasNotifications && !IsActive && TabConfig.Button is not ({ Enabled: false } or { Interactable: false });
    }

    /// <summary>Lets a tab choose how it changes places with another.</summary>
    public virtual void GetSlideOverride(ref SlideParameters slide) { }

    public void ClearNotification()
    {
        _dismissedNotifC = GetNotificationCount();
        _hasNotifications = false;
    }

    public bool GetHasNotifications() => _hasNotifications;
}

using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A page that shares its frame with others. Its <see cref="GUITabManager"/> slides it in and out.</summary>
public class UITab : UIPage
{
    private const string NamePrefix = "TAB_";

    public TabConfigData TabConfig = new();

    /// <summary>How it lies in its frame while nothing moves.</summary>
    [NotAuthored] public RectTransformInfo? RTInfo;

    private int _dismissedNotifC = -1;
    private bool _hasNotifications;

    /// <summary>What belongs to a tab; all of it may be missing.</summary>
    public sealed class TabConfigData
    {
        /// <summary>Opens the tab.</summary>
        public Button? Button;
        public Button? CloseButton;
        public Text? Title;
        public ScrollView? ScrollRect;

        /// <summary>Tells that there is something new in a tab that is shut.</summary>
        public SceneObject? ICO_Notification;

        /// <summary>Cuts the tab off while it slides.</summary>
        public RectMask? TabMask;
    }

    /// <summary>As the player reads it.</summary>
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

    /// <summary>Stays on until it has slid out of sight.</summary>
    public override void Deactivate() => Deactivate_NoDisable();

    /// <summary>How many things there are that the player may not have seen.</summary>
    public virtual int GetNotificationCount() => 0;

    /// <summary>Every frame of the manager, also while the tab is shut.</summary>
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

using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A page with a chest that contains something new. It waits until the player opens the chest.</summary>
public sealed partial class UIChestReveal : UIPageAnimated, IGUIRequire3D, IGUIRestsWorld
{
    private const float OpenDuration = 6;
    private const float OpenSoundTime = 1;
    private const float StingSoundTime = 1.3f;

    /// <summary>Seconds until the name of the item is shown.</summary>
    private const float NameTime = 1.5f;

    private static readonly AudioManagerKv.VolumeModifier MusicSilence = new(0.2f, 0);

    /// <summary>The texts "Title", "Text", "Description" and "Prompt".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Moves the page with the animation "ChestUIAnimation", which stands still until the chest is opened.</summary>
    public Animator? Animator;

    /// <summary>Moves the chest. Its state is "Idle" until "Open" is set.</summary>
    public Animator? ChestAnimator;

    /// <summary>The place where the item is shown.</summary>
    public Transform? ItemPivot;

    /// <summary>The prompt to click: first to open the chest, then to close the page.</summary>
    public Graphic? Prompt;

    public BusyReference? Busy;
    public AudioClipBundle? TapSound;
    public AudioClipBundle? OpenSound;
    public AudioClipBundle? StingSound;

    // Seconds since the chest was opened, in the time of the page; null while it is closed.
    private float? _open;
    private Busy _busy;
    private bool _isSilent;
    private bool _isPreparing;

    public bool IsOpen => _open is not null;

    /// <summary>True while the page is open or still loading its item.</summary>
    public bool IsTaken => IsActive || _isPreparing;

    /// <summary>True when the player had time to see the item.</summary>
    private bool IsSeen => _open > NameTime + PointerSystem.SeeingSeconds;

    public void Begin(StoreItem? item, string title) => BeginShowing(item, title).Forget();

    /// <summary>Called when the player clicks anywhere on the page.</summary>
    public void Tapped() => SendBack();

    public void OpenChest()
    {
        if (!IsActive || IsOpen)
            return;
        _open = 0;
        TapSound.PlayOrNull();
        Animator?.Speed = 1;
        ChestAnimator?.SetBool("Open", true);
    }

    /// <summary>Opens the chest first. The page closes only after the player has seen the item.</summary>
    public override bool SendBack()
    {
        if (IsSeen)
            return base.SendBack();
        OpenChest();
        return true;
    }

    protected override void OnEnable() => Silence(true);

    protected override void OnDisable()
    {
        Silence(false);
        _busy.Dispose();
    }

    protected override void OnFrame()
    {
        Prompt?.SceneObject.Active = !IsOpen || IsSeen;
        if (_open is not { } before)
            return;
        _open += ClockDT;
        if (IsActive && _open > OpenDuration)
        {
            NavigateAway();
            UIPlay.Instance?.PlayDispatcher?.NotifyBoxClosed(this);
        }
        if (before <= OpenSoundTime && _open > OpenSoundTime)
            OpenSound.PlayOrNull();
        if (before <= StingSoundTime && _open > StingSoundTime)
        {
            StingSound.PlayOrNull();
            DynamicText.SetDynamic("Prompt", "Click to go on");
            DynamicText.Push();
        }
    }

    private async ValueTask BeginShowing(StoreItem? item, string title)
    {
        ClearModel();
        if (item is null)
            return;
        _isPreparing = true;
        try { await ShowModel(item); }
        finally { _isPreparing = false; }
        if (!this.IsAlive())
            return;
        DynamicText.SetDynamic("Title", title);
        var tier = item.GetTier(0);
        // Another copy of an item that has tiers raises its tier, which is shown as a number.
        var play = Game.Instance?.Play;
        var tiers = item is { IsMultiTiered: true, IsInfiniteTier: false } ? play?.Store_Inventory?.GetPurchase(item).TiersPurchased : null;
        DynamicText.SetDynamic("Text", (tier.Name ?? item.Name) + (tiers > 1 ? $" {tiers}" : ""));
        // When the item is a weapon that the hero holds already, the text says so.
        var isHeld = ReferenceEquals(play?.World?.Soldier?.Weapon, item);
        DynamicText.SetDynamic("Description",
            UIStoreItem.ModifyString(tier.Modification, tier.Description ?? "") + (isHeld ? " In hand now; the bag has the others." : ""));
        DynamicText.SetDynamic("Prompt", item is EquipableItem ? "Something for the hero. Click to open" : "Click to open");
        NavigateToSelf();
        DynamicText.Push();
        _open = null;
        if (Animator is not null)
        {
            Animator.Play("ChestUIAnimation");
            Animator.Speed = 0;
        }
        ChestAnimator?.SetBool("Open", false);
        ChestAnimator?.Play("Idle");
        // Evaluates the animations at once, so that the chest is closed in the first frame.
        Animator?.Evaluate(0);
        ChestAnimator?.Evaluate(0);
        if (Busy is not null && !_busy.IsValid)
            _busy = Busy.CreateBusy();
    }

    private void Silence(bool enable)
    {
        if (_isSilent == enable || AudioManagerKv.Instance is not { } audio || !audio.IsAlive())
            return;
        _isSilent = enable;
        audio.RegisterMusicVolumeModifier(MusicSilence, enable, -1);
    }
}

using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A chest with something new in it. It waits until the player opens it.</summary>
public sealed partial class UIChestReveal : UIPageAnimated, IGUIRequire3D, IGUIRestsWorld
{
    private const float OpenDuration = 6;
    private const float OpenSoundTime = 1;
    private const float StingSoundTime = 1.3f;

    /// <summary>Seconds until the name of what was in it stands there.</summary>
    private const float NameTime = 1.5f;

    private static readonly AudioManagerKv.VolumeModifier MusicSilence = new(0.2f, 0);

    /// <summary>Shows "Title", "Text", "Description" and "Prompt".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Moves the page by "ChestUIAnimation". It stands still until the chest is opened.</summary>
    public Animator? Animator;

    /// <summary>Moves the chest: it is "Idle" until it is told to "Open".</summary>
    public Animator? ChestAnimator;

    /// <summary>What is in it stands here.</summary>
    public Transform? ItemPivot;

    /// <summary>Asks for the press that opens the chest, then for the one that goes on.</summary>
    public Graphic? Prompt;

    public BusyReference? Busy;
    public AudioClipBundle? TapSound;
    public AudioClipBundle? OpenSound;
    public AudioClipBundle? StingSound;

    // Seconds, as the page counts them; none while it is closed.
    private float? _open;
    private Busy _busy;
    private bool _isSilent;
    private bool _isPreparing;

    public bool IsOpen => _open is not null;

    /// <summary>Somebody looks at it, or what is in it is on its way.</summary>
    public bool IsTaken => IsActive || _isPreparing;

    /// <summary>Whether what was in it could be seen.</summary>
    private bool IsSeen => _open > NameTime + PointerSystem.SeeingSeconds;

    public void Begin(StoreItem? item, string title) => BeginShowing(item, title).Forget();

    /// <summary>A press anywhere.</summary>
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

    /// <summary>Nobody leaves without having looked into it.</summary>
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
            NavigateAway();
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
        // Another one of the same makes it better.
        var play = Game.Instance?.Play;
        var tiers = item is { IsMultiTiered: true, IsInfiniteTier: false } ? play?.Store_Inventory?.GetPurchase(item).TiersPurchased : null;
        DynamicText.SetDynamic("Text", (tier.Name ?? item.Name) + (tiers > 1 ? $" {tiers}" : ""));
        // Nobody shall find out in a fight what he holds.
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
        // It is closed in the very first picture.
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

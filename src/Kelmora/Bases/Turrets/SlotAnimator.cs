using Kelmora.Engine.Animation;

namespace Kelmora.Bases;

/// <summary>Shows on the model of a slot whether something can be built there.</summary>
public sealed class SlotAnimator : Component
{
    public ESlotBuilding? Slot;
    public AnimationClip? LockedClip;
    public AnimationClip? AvailableClip;

    private ClipPlayer? _player;

    protected override void OnCreate()
    {
        Slot ??= GetAbove<ESlotBuilding>();
        if (Slot is null)
            return;
        Slot.OnAvailable += Show;
        Show(Slot.IsAvailable);
    }

    protected override void OnFrame()
    {
        // Switches itself off once the animation has ended, to save time.
        if (_player is { IsComplete: false })
            return;
        _player?.Pause();
        Enabled = false;
    }

    protected override void OnDestroy()
    {
        if (Slot is not null)
            Slot.OnAvailable -= Show;
    }

    private void Show(bool isAvailable)
    {
        if ((isAvailable ? AvailableClip : LockedClip) is not { } clip)
            return;
        _player ??= SceneObject.Add<ClipPlayer>();
        _player.Clip = clip;
        _player.Restart();
        Enabled = true;
    }
}

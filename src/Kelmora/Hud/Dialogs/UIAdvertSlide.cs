using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>An advert over everything else. It closes by itself, and the world rests meanwhile.</summary>
public sealed class UIAdvertSlide : DialogBox, IGUIRestsWorld
{
    private const float MusicFade = 0.5f;

    private static readonly AudioManagerKv.VolumeModifier NoMusic = new(0, 0);

    /// <summary>The texts "Text" and "Left", the seconds that are left.</summary>
    public DynamicText DynamicText = new();

    private double _endTime;
    private bool _isSilent;

    public void Begin(string text, float duration)
    {
        _endTime = Clock + duration;
        DynamicText.SetDynamic("Text", text);
        Show();
        Silence(true);
        Refresh();
    }

    /// <summary>An advert can't be closed before its end, because the player would lose the reward.</summary>
    public override bool SendBack() => IsActive;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsActive)
        {
            Silence(false);
            return;
        }
        if (Clock >= _endTime)
            Hide();
        else
            Refresh();
    }

    protected override void OnDisable()
    {
        Silence(false);
        base.OnDisable();
    }

    private void Silence(bool enable)
    {
        if (_isSilent == enable || AudioManagerKv.Instance is not { } audio || !audio.IsAlive())
            return;
        _isSilent = enable;
        audio.RegisterMusicVolumeModifier(NoMusic, enable, MusicFade);
    }

    private void Refresh()
    {
        DynamicText.SetDynamic("Left", Math.Ceiling(_endTime - Clock), NumberFormat.Integer);
        DynamicText.Push();
    }
}

using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>An advert over everything else. It goes by itself.</summary>
public sealed class UIAdvertSlide : DialogBox
{
    /// <summary>Shows "Text" and the seconds "Left".</summary>
    public DynamicText DynamicText = new();

    private double _endTime;

    public void Begin(string text, float duration)
    {
        _endTime = Clock + duration;
        DynamicText.SetDynamic("Text", text);
        Show();
        Refresh();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsActive)
            return;
        if (Clock >= _endTime)
            Hide();
        else
            Refresh();
    }

    private void Refresh()
    {
        DynamicText.SetDynamic("Left", Math.Ceiling(_endTime - Clock), NumberFormat.Integer);
        DynamicText.Push();
    }
}

/*
 * Keeps the registered timers in a list and, each frame, asks the last one for its state and
 * writes that as text. RegisterTimer changes the list and switches the object to match, so when
 * the last timer is removed, the one before it shows again.
 */
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Shows the timer that was registered last. It is hidden when there is none.</summary>
public sealed class UITimer : Component
{
    private static readonly Color Displayed = new(0.5f, 1, 0.5f);

    /// <summary>The text with the placeholder "Timer".</summary>
    public DynamicText DynamicText = new();

    private readonly List<Instance> _instances = [];

    /// <summary>
    /// Two instances with the same timer and id are equal, so an entry can be found again without
    /// keeping the first instance.
    /// </summary>
    public readonly record struct Instance(IPlayTimer Timer, int Id);

    public void RegisterTimer(IPlayTimer timer, int id, bool enable)
    {
        _instances.AddRemove(new Instance(timer, id), enable);
        SceneObject.Active = _instances.Count > 0;
    }

    protected override void OnFrame()
    {
        if (_instances.Count == 0)
        {
            SceneObject.Active = false;
            return;
        }
        var state = _instances[^1].Timer.GetTimerState(_instances[^1].Id);
        var text = DynamicText.GetDynamic("Timer");
        text.SetValue(state.Duration < TimeSpan.Zero ? TimeSpan.Zero : state.Duration.ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus);
        text.SetColor(state.Mode == TimerModes.Display ? Displayed : Color.White, perserveAlpha: false);
        DynamicText.Push();
    }
}

using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>A thing that a soldier has to pull for a while. It takes less time if the player helps.</summary>
internal sealed class StuckThing : MissionThing, IQuickTimeEvent
{
    private UIQTEManager? _prompts;
    private MonoEntity? _puller;

    /// <summary>Uses the thing, which has come loose, if the soldier still holds it.</summary>
    public void NotifyAction(MonoEntity source)
    {
        var isHeld = IsHeldBy(source);
        LetGo();
        if (isHeld)
            Use();
    }

    protected override void Try(MonoEntity source, TaskInteract task)
    {
        if (_prompts is not null)
        {
            // If the prompt is no longer visible, the thing comes loose by itself.
            if (!_prompts.IsLive)
                NotifyAction(source);
        }
        else if (FindPrompts() is { IsLive: true } prompts)
        {
            _prompts = prompts;
            _puller = source;
            prompts.RegisterEvent(this, source, true);
            Hold(task);
        }
        else
        {
            Use();
        }
    }

    protected override void LetGo()
    {
        if (_prompts.IsAlive() && _puller is not null)
            _prompts.RegisterEvent(this, _puller, false);
        _prompts = null;
        _puller = null;
        base.LetGo();
    }

    /// <summary>The prompt goes with the soldier, who may soon pull at something else.</summary>
    protected override void OnFrame()
    {
        if (_puller is not null && !IsHeldBy(_puller))
            LetGo();
    }

    private static UIQTEManager? FindPrompts() =>
        Game.Instance?.PlayUI?.ExplorePanel?.GetObjectNoLoad()?.SceneObject.GetBelow<UIQTEManager>();
}

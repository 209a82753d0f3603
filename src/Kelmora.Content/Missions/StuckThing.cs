using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>Takes some pulling: a while, or less for who helps.</summary>
internal sealed class StuckThing : MissionThing, IQuickTimeEvent
{
    private UIQTEManager? _prompts;
    private MonoEntity? _puller;

    /// <summary>It has come loose, if somebody still holds it.</summary>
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
            // Nobody sees the prompt any more: then it comes loose by itself.
            if (!_prompts.IsLive)
                NotifyAction(source);
        }
        else if (FindPrompts() is { IsLive: true } prompts)
        {
            (_prompts, _puller) = (prompts, source);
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
        (_prompts, _puller) = (null, null);
        base.LetGo();
    }

    private static UIQTEManager? FindPrompts() =>
        Game.Instance?.PlayUI?.ExplorePanel?.GetObjectNoLoad()?.SceneObject.GetBelow<UIQTEManager>();
}

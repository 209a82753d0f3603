using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

// A countdown is made, runs while somebody lets it, and can be asked: object t = CreateTimer(90); RunTimer(t);
public sealed partial class Scripting
{
    /// <summary>Shows a countdown while its block is open. As a value: the timer.</summary>
    [ScriptWord("CreateTimer", typeof(float))]
    public sealed class InvokeCreateTimer : ICommandInvoke, ICommandUserDataObj, ICommandValue
    {
        private const int TimerId = 0;

        public void Register(CommandContext context, bool enable)
        {
            if (enable)
                context.UserDataObject =
                    new Instance(context.GetVariable<IScriptOwner>(), context.GetVariable<UIPlay>()?.TimerUI) { Duration = context.GetParameter<float>(0) };
            (context.UserDataObject as Instance)?.Show(enable);
        }

        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(context.UserDataObject);

        /// <summary>Runs while at least one asks for it. For whoever has turned to something else it stands still, out of sight.</summary>
        public sealed class Instance(IScriptOwner? owner, UITimer? display) : IPlayTimer, IUpdatable
        {
            /// <summary>Seconds left; goes on below 0.</summary>
            public float Duration;

            private bool _isShown;
            private int _updateRefCount;
            private Updatables.Reference _update;

            public void RegisterUpdate(bool enable)
            {
                _updateRefCount += enable ? 1 : -1;
                if (_updateRefCount <= 0)
                    _update.Dispose();
                else if (!_update.IsValid && Game.Instance is { Play: { } play })
                    _update = play.OnUpdate.Register(0, this);
            }

            public void Show(bool enable)
            {
                if (enable == _isShown)
                    return;
                _isShown = enable;
                display?.RegisterTimer(this, TimerId, enable);
            }

            public void OnUpdate()
            {
                Show(owner?.IsUnattended != true);
                if (_isShown)
                    Duration -= Clock.FrameTime;
            }

            public TimerState GetTimerState(int id) => new(TimeSpan.FromSeconds(Duration), TimerModes.CountDown);
        }
    }

    /// <summary>A timer made by CreateTimer runs while its block lasts.</summary>
    [ScriptWord("RunTimer", typeof(float))]
    public sealed class InvokeRunTimer : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) =>
            (context.GetParameter<object>(0) as InvokeCreateTimer.Instance)?.RegisterUpdate(enable);
    }

    /// <summary>Whether a timer has run out.</summary>
    [ScriptWord("GetIsTimerComplete", typeof(float))]
    public sealed class InvokeGetIsTimerComplete : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<object>(0) is InvokeCreateTimer.Instance { Duration: <= 0 };
    }
}

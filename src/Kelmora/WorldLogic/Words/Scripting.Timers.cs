using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

// Countdowns. CreateTimer creates one, and it runs during RunTimer: object t = CreateTimer(90); RunTimer(t);
public sealed partial class Scripting
{
    /// <summary>Creates a timer, and shows it until the script leaves the block. As a value: the timer.</summary>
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

        /// <summary>
        /// A countdown that runs while at least one RunTimer needs it. While the squad has left the script for
        /// something else, it is hidden and stands still.
        /// </summary>
        public sealed class Instance(IScriptOwner? owner, UITimer? display) : IPlayTimer, IUpdatable
        {
            /// <summary>The seconds that are left. It continues below 0.</summary>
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

    /// <summary>Lets a timer from CreateTimer run until the script leaves the block.</summary>
    [ScriptWord("RunTimer", typeof(float))]
    public sealed class InvokeRunTimer : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) =>
            (context.GetParameter<object>(0) as InvokeCreateTimer.Instance)?.RegisterUpdate(enable);
    }

    /// <summary>True when a timer has run out.</summary>
    [ScriptWord("GetIsTimerComplete", typeof(float))]
    public sealed class InvokeGetIsTimerComplete : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<object>(0) is InvokeCreateTimer.Instance { Duration: <= 0 };
    }
}

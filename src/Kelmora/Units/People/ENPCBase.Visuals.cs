/*
 * Loads a person's figure on demand and shows or hides it by what the camera sees. CameraUpdated
 * calls RequireVisuals while a person in view has no figure; that starts BeginLoading and returns
 * an awaiter. Code that awaits it is kept in _onLoad, and BeginLoading runs it when the load ends,
 * whether or not a figure came.
 */
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Units;

// The figure of a person is loaded when he first comes into view.
public abstract partial class ENPCBase
{
    private TimedEvent _loadBegin;
    private Action? _onLoad;

    /// <summary>Waits for the figure: <c>await npc.RequireVisuals()</c> gives it, or null.</summary>
    public readonly struct VisualsAwaiter(ENPCBase? npc) : INotifyCompletion
    {
        public ENPCBase? NPC { get; } = npc;

        /// <summary>
        /// Also true when no load is running, since nothing would then call the continuation.
        /// </summary>
        public bool IsCompleted => !NPC.IsAlive() || NPC.Animator is not null || !NPC._loadBegin.IsSet;

        public VisualsAwaiter GetAwaiter() => this;
        public AnimatorModel? GetResult() => NPC.IsAlive() ? NPC.Model : null;
        public void OnCompleted(Action continuation) => NPC!._onLoad += continuation;
    }

    public void CameraUpdated(CameraManagerZombies manager)
    {
        if (!Model.IsAlive() && ModelTemplate is not { IsValid: true })
            return;
        var visible = GetIsVisible();
        if (visible > 0 && !Model.IsAlive())
            RequireVisuals();
        if (visible != 0 && Model.IsAlive())
            Model.SetVisible(visible > 0);
    }

    /// <summary>Begins to load the figure, if there is one to load.</summary>
    public VisualsAwaiter RequireVisuals()
    {
        if (Animator is not null)
            return new VisualsAwaiter(this);
        if (ModelTemplate is not { IsValid: true })
            return default;
        BeginLoading().Forget();
        return new VisualsAwaiter(this);
    }

    private async ValueTask BeginLoading()
    {
        if (_loadBegin.IsSet)
            return;
        _loadBegin.Set();
        try
        {
            var template = await ModelTemplate!;
            if (!this.IsAlive())
                return;
            // Model is tested again because it may have been set during the await.
            if (template.IsAlive() && !Model.IsAlive())
            {
                Model = template.Instantiate(Transform, enable: true);
                UpdateModel();
                PrepareModel();
            }
        }
        finally
        {
            // The flag and the list are cleared before the continuations run, so one that asks for
            // the figure again can start a new load.
            _loadBegin.Clear();
            var waiting = _onLoad;
            _onLoad = null;
            waiting?.Invoke();
        }
    }
}

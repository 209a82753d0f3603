using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// A finger that shows a gesture: click, walk or drag. Of several instances only the last one is shown. The finger waits until
/// the squad has nothing to do, so that it doesn't distract the player.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class UITutorial : UIPlayComponent
{
    /// <summary>The value for no position.</summary>
    public static readonly Vector2 InvalidPos = new(-1);

    private const float IdleSeconds = 2;
    private const float MoveRate = 2;
    private const float FadeRate = 5;

    /// <summary>The finger. Its parent spans the area in which it moves.</summary>
    public Graphic? Pointer;

    /// <summary>The layer for a finger that points to something on the land, below all plates. It spans the same area.</summary>
    public RectTransform? LandLayer;

    /// <summary>The part of the screen where nothing covers the land, so that targets can be clicked.</summary>
    public RectTransform? FreeArea;

    private readonly List<Instance> _instances = [];

    /// <summary>The event that ends an instance, besides its removal.</summary>
    public enum CancelEvents
    {
        None = 0,
        IssueCommand = 1,
    }

    public enum Behaviours
    {
        /// <summary>Shows a click on one target after the other.</summary>
        None = 0,

        /// <summary>Shows the way to a target, wherever it is.</summary>
        MoveTo = 1,

        /// <summary>Shows a drag from one target to the next.</summary>
        Drag = 2,
    }

    /// <summary>One gesture to show.</summary>
    public sealed class Instance
    {
        public CancelEvents Cancel;
        public Behaviours Behaviour;
        public GenericTarget[] Targets = [];

        /// <summary>When the squad was last busy.</summary>
        public TimedEvent lastUpdate;

        /// <summary>The place of the finger in its area, from 0 to 1; zero until it is placed.</summary>
        public Vector2 AnchorPos;
    }

    public Instance? TopInstance => _instances is [.., var top] ? top : null;

    public void AddRemoveInstance(Instance instance, bool enable)
    {
        var before = TopInstance;
        if (enable)
            _instances.Add(instance);
        else if (_instances.LastIndexOf(instance) is >= 0 and var last)
            _instances.RemoveAt(last);
        var top = TopInstance;
        if (ReferenceEquals(before, top))
            return;
        if (before is not null)
            RegisterHooks(before, false);
        if (top is not null)
        {
            RegisterHooks(top, true);
            top.lastUpdate.SetEventTime(TimedEvent.Clock - IdleSeconds, true);
        }
        SceneObject.Active = top is not null;
    }

    protected override void OnEnable() => Hide();

    /// <summary>The finger has to be hidden itself, because it may lie in the layer of the land.</summary>
    protected override void OnDisable() => Hide();

    protected override void OnAfterFrame()
    {
        if (Pointer is not { } pointer)
            return;
        var top = TopInstance;
        var isShown = top is not null && Place(top, pointer) && top.lastUpdate.TimeSinceEvent > IdleSeconds;
        var alpha = Scalar.MoveTowards(pointer.Color.A, isShown ? 1 : 0, FadeRate * Clock.FrameTime);
        pointer.Color = pointer.Color.SetA(alpha);
        if (top is null && alpha == 0)
            SceneObject.Active = false;
    }

    private void Hide() => Pointer?.Color = Pointer.Color.SetA(0);

    /// <summary>Moves the finger. False when there is no place to point to.</summary>
    private bool Place(Instance step, Graphic pointer)
    {
        if (PlayUI?.ActiveSquad is { IsIdle: false })
            step.lastUpdate.Set();
        pointer.Transform.SetParent(LandLayer is { } land && step.Targets is [var first, ..] && IsOnLand(first) ? land : Transform);
        if (pointer.Transform.Parent is not RectTransform area || GetAbove<Canvas>() is not { } canvas)
            return false;
        var position = FindPosition(step, canvas, area, out var press);
        if (position == InvalidPos)
        {
            step.AnchorPos = default;
            return false;
        }
        var way = position - step.AnchorPos;
        var most = MoveRate * Clock.FrameTime;
        step.AnchorPos = step.AnchorPos == default || way.Length() <= most ? position : step.AnchorPos + Vector2.Normalize(way) * most;
        pointer.Transform.LocalScale = new(1 / (1 + 0.5f * press));
        pointer.RectTransform.SetAnchors(step.AnchorPos, step.AnchorPos);
        return true;
    }

    private void RegisterHooks(Instance step, bool enable)
    {
        if (step.Cancel != CancelEvents.IssueCommand || PlayUI?.GameDispatcher?.EntityMove is not { } moves)
            return;
        if (enable)
            moves.OnIssueTask += Task_Issued;
        else
            moves.OnIssueTask -= Task_Issued;
    }

    private void Task_Issued(Task task)
    {
        for (var i = _instances.Count - 1; i >= 0; i--)
            if (_instances[i] is { Cancel: CancelEvents.IssueCommand } step)
                AddRemoveInstance(step, false);
    }
}

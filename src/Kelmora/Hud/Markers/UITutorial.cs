using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// A finger that shows a gesture: to press, to walk there, to drag. Of all that is to be shown, the last comes first. It waits
/// until the hero stands still, and so never disturbs the player's own moves.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class UITutorial : UIPlayComponent
{
    /// <summary>Stands for no position.</summary>
    public static readonly Vector2 InvalidPos = new(-1);

    private const float IdleSeconds = 2;
    private const float MoveRate = 2;
    private const float FadeRate = 5;

    /// <summary>Its parent spans the area in which it moves.</summary>
    public Graphic? Pointer;

    /// <summary>Beneath all plates: where the finger is while it points to something in the land. It spans the same area.</summary>
    public RectTransform? LandLayer;

    /// <summary>Where nothing covers the land: what lies under a bar cannot be pressed.</summary>
    public RectTransform? FreeArea;

    private readonly List<Instance> _instances = [];

    /// <summary>What ends a step besides its owner.</summary>
    public enum CancelEvents
    {
        None = 0,
        IssueCommand = 1,
    }

    public enum Behaviours
    {
        /// <summary>To press one target after the other.</summary>
        None = 0,

        /// <summary>To go there, wherever it is.</summary>
        MoveTo = 1,

        /// <summary>To draw from one target to the next.</summary>
        Drag = 2,
    }

    /// <summary>One thing to show.</summary>
    public sealed class Instance
    {
        public CancelEvents Cancel;
        public Behaviours Behaviour;
        public GenericTarget[] Targets = [];

        /// <summary>When the hero was last busy.</summary>
        public TimedEvent lastUpdate;

        /// <summary>Where the finger is, 0 to 1 within its area; zero until it is placed.</summary>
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

    /// <summary>In the land's layer it would stay.</summary>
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

    /// <summary>False when there is nowhere to point.</summary>
    private bool Place(Instance step, Graphic pointer)
    {
        if (PlayUI?.ActiveSquad is { Soldiers: [{ Task: TaskMove or TaskBuild }, ..] })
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

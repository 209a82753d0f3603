namespace Kelmora.Units;

/// <summary>The order of a soldier whom the player holds and drags.</summary>
public sealed class TaskSoldierDrag : Task
{
    private const float Fade = 0.1f;

    private static readonly RunValue<TaskSoldierDrag> Shared = new(static () => new());

    private TaskSoldierDrag() { }

    /// <summary>The one order that all dragged soldiers share.</summary>
    public static TaskSoldierDrag Instance => Shared.Value;

    public override void RegisterSource(MonoEntity source, bool enable)
    {
        base.RegisterSource(source, enable);
        if (source is not EUnit unit)
            return;
        (unit as ESoldier)?.RegisterUncontrollable(enable);
        if (enable && unit.Animator is { SceneObject.IsLive: true } animator)
            animator.CrossFade("Floating", Fade, 0);
    }
}

using Kelmora.Missions;
using Kelmora.WorldLogic;

namespace Kelmora.Content.Missions;

/// <summary>True once a thing was used, by a soldier or by a script.</summary>
internal sealed class IsUsed(ActivatableEntity thing) : WorldCondition, IActivatableListener
{
    public override Result GetResult(World world) => thing.IsActivated;

    public void NotifyActivated(IActivatable activatable) { }
    public void NotifyActivatedChanged(IActivatable activatable, bool activated) => NotifyValueChanged();

    protected override void BindListener(bool enable) => thing.RegisterListener(this, enable);
}

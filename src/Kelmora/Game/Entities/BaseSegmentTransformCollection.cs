using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Points that are offered to their lists only while at least one of the bases has power.</summary>
public sealed class BaseSegmentTransformCollection : TransformCollection
{
    /// <summary>
    /// The lists to which the points are added. When empty, it is the nearest list above this object.
    /// </summary>
    public CrossSceneReference<TransformCollectionList>[] Targets = [];

    public BaseSegment?[] Segments = [];

    private int _enableCount;

    protected override void OnEnable() => RegisterSegments(true);
    protected override void OnDisable() => RegisterSegments(false);

    private void RegisterSegments(bool enable)
    {
        var isBroken = false;
        foreach (var segment in Segments)
        {
            segment?.RegisterOnModeChanged(FollowMode, enable);
            isBroken |= segment is null;
        }
        if (isBroken)
            Log.Warning("BaseSegmentTFormCollection has invalid segments, remove them.", this);
    }

    private void FollowMode(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode)
    {
        var before = _enableCount > 0;
        _enableCount += (BaseSegment.GetIsPowered(mode) ? 1 : 0) - (BaseSegment.GetIsPowered(old) ? 1 : 0);
        if (_enableCount > 0 != before)
            RegisterToWorld(_enableCount > 0).Forget();
    }

    /// <summary>
    /// Adds the points to their lists, or removes them. The scene of a list may have to be loaded first. While the game
    /// restarts, nothing needs to be removed.
    /// </summary>
    private async ValueTask RegisterToWorld(bool enable)
    {
        if (!enable && !SceneLoader.Instance.IsAlive())
            return;
        if (Targets.Length == 0)
            GetAbove<TransformCollectionList>()?.RegisterCollection(this, enable);
        foreach (var target in Targets)
            if (await target is { } list)
                list.RegisterCollection(this, enable);
    }
}

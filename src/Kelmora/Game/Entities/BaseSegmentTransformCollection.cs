using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Points that are offered only while at least one of their bases is lit.</summary>
public sealed class BaseSegmentTransformCollection : TransformCollection
{
    /// <summary>Whom it is offered to; without any, the nearest list above it.</summary>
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
    /// Puts the collection into its lists, or takes it out. A list may still have to load; while the game is torn down none needs to be told.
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

using Kelmora.Foundation;

namespace Kelmora;

/// <summary>Finds the picture quality that the machine can carry.</summary>
[StandIn]
public class QualityManager : Singleton<QualityManager>
{
    /// <summary>It needs full speed to judge.</summary>
    public virtual bool IsMeasuring => false;

    /// <summary>Unscaled time up to which nothing changes.</summary>
    [NotAuthored] public float NoChangeUntil;
}

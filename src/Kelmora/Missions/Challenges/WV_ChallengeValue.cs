using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>A number that the <see cref="Missions.ChallengeSystem"/> counts.</summary>
public abstract class WV_ChallengeValue : WorldValue
{
    public Challenge.DisplayData Display = new();

    private ChallengeSystem? _bound;

    protected static ChallengeSystem? ChallengeSystem => World?.ChallengeSystem;

    protected sealed override void BindListener(bool enable)
    {
        if (enable)
            _bound = ChallengeSystem;
        if (_bound is not null)
            Bind(_bound, enable);
    }

    /// <summary>Adds or removes the listener for changes of the number.</summary>
    protected abstract void Bind(ChallengeSystem system, bool enable);
}

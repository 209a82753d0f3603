namespace Kelmora.Missions;

/// <summary>The damage that bursting Bloomers have done to the squad.</summary>
public sealed class WV_BloomerDamage : WV_ChallengeValue
{
    public override int ComputeValue() => (int)Math.Min(ChallengeSystem?.Statistics.BloomerDmg ?? 0, int.MaxValue);

    protected override void Bind(ChallengeSystem system, bool enable)
    {
        if (enable)
            system.OnBloomerDmg += Notify;
        else
            system.OnBloomerDmg -= Notify;
    }

    private void Notify(int damage) => NotifyValueChanged();
}

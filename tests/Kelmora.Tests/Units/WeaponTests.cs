using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class WeaponTests
{
    [Theory]
    [InlineData(0.005f, 0)]
    [InlineData(0.05f, 1)]
    [InlineData(0.25f, 3)]
    [InlineData(1.3f, 3)]
    [InlineData(1.32f, EI_Weapon.BurstOver)]
    [InlineData(float.MaxValue, EI_Weapon.BurstOver)]
    public void A_burst_counts_its_shots_and_rests(float seconds, int shots) => Assert.Equal(shots, new EI_Weapon().GetBurstId(seconds));
}

using Kelmora.Content.Kinds;
using Kelmora.Engine;
using Kelmora.Rendering;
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

    [Fact]
    public void The_last_weapon_taken_up_is_the_one_in_his_hands()
    {
        using var game = new SquadWorld().Start();
        var shared = Assets.Find<PlayerCustomizations>(Wardrobe.PlainLook)!;
        var sprayer = new EI_Weapon { Name = "Sprayer", FileId = "sprayer", Visuals = [Wardrobe.Find("Sprayer")] };
        game.Hero.EquipWeapon(sprayer).Forget();
        game.Hero.EquipWeapon(null).Forget();
        game.Hero.EquipWeapon(sprayer).Forget();
        game.Run(0.2);
        Assert.Same(sprayer, game.Hero.WeaponBinding?.Weapon);
        Assert.True(game.Hero.WeaponBinding!.FirePivot.IsValid);
        Assert.Equal(["Sprayer"], Names(game.Hero.Customizations!));

        game.Hero.EquipWeapon(null).Forget();
        game.Run(0.2);
        Assert.Null(game.Hero.WeaponBinding);
        Assert.Empty(Names(game.Hero.Customizations!));
        Assert.Empty(Names(shared));

        static IEnumerable<string> Names(PlayerCustomizations look)
        {
            var items = new List<CustomizableItem?>();
            look.GetItems(items, null);
            return items.Select(static item => item!.Name);
        }
    }
}

using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Hud;

public sealed class NextStepTests
{
    /// <summary>Whoever has no mission reads what his bases wait for: how to get a better turret, and when to call the wave.</summary>
    [Fact]
    public void The_plate_leads_from_the_first_crate_to_the_first_wave()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        AuthoredGame.LightFirstBase();
        var shore = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0];
        game.RunUntil(() => shore.Structures.Exists(static structure => structure is ECrate crate && crate.CanBeOpened()), 120);
        Expect("Fuse two Popguns", "Open the crate");

        foreach (var crate in shore.Structures.OfType<ECrate>().ToArray())
            crate.DestroySelf();
        AuthoredGame.Play.Configuration.DisableCratesRef++;
        var (one, other) = (Place(), Place());
        Expect("Fuse two Popguns", "Drag like onto like");
        AuthoredGame.Play.FuseTurrets(one, other);
        Expect("Strengthen Shore", "Crates and the shop bring more");
        for (var i = 0; i < 3; i++)
            Place().SetSelfLevel(1);
        Expect("Power up Shore", "Call wave 1 at its beacon");

        ETurret Place()
        {
            var slot = shore.FindSlotFor(shore.Position, Turrets.Popgun)!;
            return (ETurret)MonoEntityExt.Create(Turrets.Popgun, slot, slot.GetPivot());
        }

        void Expect(string title, string note)
        {
            game.Run(1);
            var said = AuthoredGame.Read("UINextStep");
            Assert.Contains(title, said);
            Assert.Contains(note, said);
        }
    }
}

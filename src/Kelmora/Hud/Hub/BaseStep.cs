using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>The next step that a base needs. It may have to be done in another base, which makes turrets for it.</summary>
/// <param name="Base">The base where the step is done.</param>
/// <param name="Number">The number of the wave to call, or the global level of the turrets that are needed.</param>
/// <param name="For">Another base, which needs the result.</param>
/// <param name="Price">The price of what is to be bought. Each purchase raises it.</param>
internal readonly partial record struct BaseStep(BaseSegment Base, BaseStep.Deeds Deed, int Number = -1, BaseSegment? For = null, double Price = 0)
{
    /// <summary>The kinds of steps, from the quickest to the one that takes longest.</summary>
    public enum Deeds
    {
        Fuse,
        Open,
        Upgrade,
        PowerUp,
        Buy,
        Wait,
    }

    /// <summary>True for a step that is done at the beacon; false for one that is done with turrets.</summary>
    public bool IsAtBeacon => Deed is Deeds.Upgrade or Deeds.PowerUp || IsForLevel;

    /// <summary>True for a wave that can be called, and for a crate that is opened just before it.</summary>
    public bool IsForWave => Deed == Deeds.PowerUp || Deed == Deeds.Open && Number >= 0;

    /// <summary>True when the base only waits for its next level, and not for a turret.</summary>
    private bool IsForLevel => Deed == Deeds.Wait && Number < 0;

    /// <summary>Whether the player has to click this building for the step.</summary>
    public bool IsMeant(EBuilding building) => Deed switch
    {
        Deeds.Open => building is ECrate && building == (Base.FindCrateToOpen() ?? building),
        Deeds.Fuse => building is ETurret turret && turret.GlobalLevel == Number,
        _ => false,
    };

    public string Title => (Deed, Kind: FindName(Base.World, Number)) switch
    {
        _ when IsForLevel => $"Wait for {Base.Configuration.Name}'s next level",
        (Deeds.Upgrade, _) => $"Upgrade {Base.Configuration.Name}",
        (Deeds.PowerUp, _) => $"Call wave {Number} at {Base.Configuration.Name}",
        (Deeds.Open, _) => $"Open the crate at {Base.Configuration.Name}",
        (Deeds.Buy, _) => $"Buy one {FindKind(Base.World, Number)?.Name} at {Base.Configuration.Name}",
        (Deeds.Fuse, var kind) => $"Fuse two {kind}s at {Base.Configuration.Name}",
        (_, { } kind) => $"Get two {kind}s at {Base.Configuration.Name}",
        _ => $"Get more turrets at {Base.Configuration.Name}",
    };

    public string Note => Deed switch
    {
        _ when IsForLevel => "It takes a while",
        Deeds.Upgrade => "At its beacon. It takes time",
        Deeds.PowerUp => "At its beacon, when ready",
        Deeds.Open => "A click opens it",
        Deeds.Buy => $"Under \"Turrets\"{Purpose}",
        Deeds.Fuse => $"Drag like onto like{Purpose}",
        _ => "Crates and the shop bring them",
    };

    /// <summary>
    /// The part of the note that names the base which needs the turret. Left out while the player doesn't know that base yet.
    /// </summary>
    private string Purpose =>
        For is { IsActivated: true } || For is not null && For.World?.BaseSegmentSystem?.NextToWake == For ? $", for {For.Configuration.Name}" : "";
}

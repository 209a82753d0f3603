using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>What a base wants next. It may have to be done in another one, which makes its turrets.</summary>
/// <param name="Base">Where it is done.</param>
/// <param name="Number">Of the wave to be called, or the level of the turrets that are needed, as all kinds share it.</param>
/// <param name="For">Another base, which has the wish.</param>
/// <param name="Price">Of what is to be bought. Each purchase raises it.</param>
internal readonly partial record struct BaseStep(BaseSegment Base, BaseStep.Deeds Deed, int Number = -1, BaseSegment? For = null, double Price = 0)
{
    /// <summary>From what is there already to what takes longest.</summary>
    public enum Deeds
    {
        Fuse,
        Open,
        Upgrade,
        PowerUp,
        Buy,
        Wait,
    }

    /// <summary>Otherwise among the turrets.</summary>
    public bool IsAtBeacon => Deed is Deeds.Upgrade or Deeds.PowerUp || IsForLevel;

    /// <summary>Whether no turret is waited for, but the level that the base is getting.</summary>
    private bool IsForLevel => Deed == Deeds.Wait && Number < 0;

    /// <summary>This is what the player has to press for it.</summary>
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

    /// <summary>Says which base it is for, unless nobody has heard of that: it lies behind the next lamp.</summary>
    private string Purpose =>
        For is { IsActivated: true } || For is not null && For.World?.BaseSegmentSystem?.NextToWake == For ? $", for {For.Configuration.Name}" : "";
}

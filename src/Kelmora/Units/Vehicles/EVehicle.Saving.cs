using Kelmora.Foundation;

namespace Kelmora.Units;

// One number holds the place and what was paid for; the charge follows.
public sealed partial class EVehicle
{
    private const uint Repaired = 1u << 31;
    private const uint Unlocked = 1u << 30;
    private const int XShift = 17;
    private const int ZShift = 4;
    private const int MostTenths = (1 << 13) - 1;
    private const uint HeadingMask = 15;
    private const float HeadingSteps = 16 / MathF.Tau;

    public void Serialize(JBScope scope)
    {
        var word = scope.IsWriting ? Pack() : 0;
        if (!scope.TrySerialize(ref word))
            return;
        if (scope.IsReading)
            Unpack(word);
        if (!_isUnlocked)
            return;
        if (scope.CanReadOrWrite())
            scope.Serialize(ref _charge);
        if (scope.CanReadOrWrite())
            scope.Serialize(ref _capacity);
    }

    private uint Pack()
    {
        var forward = Transform.Forward;
        var heading = (uint)(int)MathF.Round(MathF.Atan2(forward.X, forward.Z) * HeadingSteps) & HeadingMask;
        return (_isRepaired ? Repaired : 0) | (_isUnlocked ? Unlocked : 0)
            | ToTenths(Position.X) << XShift | ToTenths(Position.Z) << ZShift | heading;
    }

    private void Unpack(uint word)
    {
        _isRepaired = (word & Repaired) != 0;
        ShowBody();
        _isUnlocked = (word & Unlocked) != 0;
        Transform.Position = new((word >> XShift & MostTenths) / 10f, Position.Y, (word >> ZShift & MostTenths) / 10f);
        Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (word & HeadingMask) / HeadingSteps);
        if (World is not { } world)
            return;
        if (world.SampleNavPosition(Position, out var ground, ESoldier.PlaceRange))
            Transform.Position = ground.position;
        PlaceWheels(world, 0);
        // Soldiers who sat in the vehicle when the game was saved are put beside it.
        foreach (var soldier in world.Squad?.Soldiers ?? [])
            if (GetIsInside(soldier.Position))
                PutBeside(soldier);
    }

    /// <summary>A coordinate in tenths of a metre, as it is saved. A place too far out is saved at the border.</summary>
    private uint ToTenths(float place)
    {
        var tenths = MathF.Round(place * 10);
        if (tenths is >= 0 and <= MostTenths)
            return (uint)tenths;
        Log.Error($"{Name} stands too far out to be saved there.", this);
        return tenths > 0 ? (uint)MostTenths : 0;
    }
}

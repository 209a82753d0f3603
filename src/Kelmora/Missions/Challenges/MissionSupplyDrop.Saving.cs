/*
 * Saves at most one drop as time left, stay and place, and reads it back as the next drop, which
 * the frame update then begins.
 */
using Kelmora.Foundation;

namespace Kelmora.Missions;

// Saves the drop, so that after loading it lies where it lay, with the time that was left.
public partial class MissionSupplyDrop : ISerializable
{
    private const float MostSeconds = 60 * (LongestDelay + LongestStay);

    public void Serialize(JBScope scope)
    {
        // A drop that lies there and is not yet fetched goes before the scheduled one.
        var drop = scope.IsWriting ? _instances.Find(static drop => !drop.IsDelivered && !drop.GetIsComplete()) ?? _nextDrop : null;
        if (scope.IsWriting ? drop is null : !scope.CanReadOrWrite(3 * sizeof(float)))
            return;
        var left = (float)(drop?.Timer.TotalSeconds ?? 0);
        var stay = (float)(drop?.ExpireDuration.TotalSeconds ?? 0);
        var place = drop?.Place ?? 0;
        scope.Serialize(ref left);
        scope.Serialize(ref stay);
        scope.Serialize(ref place);
        // Values out of range, NaN too, leave the next drop unchanged. With 120 seconds left of a
        // 300 second stay, HasBegan is true at once.
        if (scope.IsReading && left is > 0 and <= MostSeconds && stay is > 0 and <= MostSeconds && place >= 0)
            _nextDrop = new SupplyInstance(this) { Timer = TimeSpan.FromSeconds(left), ExpireDuration = TimeSpan.FromSeconds(stay), Place = place };
    }
}

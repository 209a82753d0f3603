namespace Kelmora.Bases;

// The sentences that tell the player about the next crate.
public partial class EFactory
{
    /// <summary>
    /// A sentence about the next crate, to follow another sentence; empty when the crate comes within 5 seconds.
    /// </summary>
    public string DescribeNextCrate()
    {
        if (HasCrateReady)
            return Segment is { HasRoomForCrate: false } ? " Open the crate inside, and the next one comes in."
                : " The next crate comes to the next free ring.";
        var seconds = (int)TimeToCrate;
        return seconds < 5 ? "" : $" The next crate comes in {(seconds < 100 ? $"{seconds} s" : $"{(seconds + 30) / 60} min")}.";
    }
}

namespace Kelmora.Bases;

// What it says to whoever asks for crates.
public partial class EFactory
{
    /// <summary>A sentence to follow another one; none where a crate only waits for room.</summary>
    public string DescribeNextCrate()
    {
        if (HasCrateReady)
            return Segment is { HasRoomForCrate: false } ? " Open the crate inside, and the next one comes in."
                : " The next crate comes to the next free ring.";
        var seconds = (int)TimeToCrate;
        return seconds < 5 ? "" : $" The next crate comes in {(seconds < 100 ? $"{seconds} s" : $"{(seconds + 30) / 60} min")}.";
    }
}

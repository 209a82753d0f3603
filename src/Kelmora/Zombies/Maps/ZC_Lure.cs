namespace Kelmora.Zombies;

/// <summary>Draws the horde to a place, or pushes it in a direction, for as long as the component is live.</summary>
public class ZC_Lure : ZombieComponent
{
    /// <summary>How strongly the horde is drawn in a second.</summary>
    public float Intensity = 10;

    public float Range = 5;

    /// <summary>1 pushes where the object looks, 0 draws to where it stands.</summary>
    public float Directionality = 1;

    protected override void OnFrame() => ForcePaint(Intensity * Clock.FrameTime);

    public void ForcePaint(float intensity)
    {
        var forward = Transform.Forward;
        ZombieMapSystem?.AppendInfluenceEventLure(
            Transform.Position,
            new Vector2(forward.X, forward.Z) * (Directionality * intensity),
            (1 - Directionality) * intensity,
            Range);
    }
}

namespace Kelmora.Bases;

/// <summary>Adds to what its panel says of it.</summary>
public interface IBuildingCustomCue
{
    void ApplyCue(ref string cue);
}

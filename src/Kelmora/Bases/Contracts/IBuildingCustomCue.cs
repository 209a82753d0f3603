namespace Kelmora.Bases;

/// <summary>A building that adds a text to its panel.</summary>
public interface IBuildingCustomCue
{
    void ApplyCue(ref string cue);
}

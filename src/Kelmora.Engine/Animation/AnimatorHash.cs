namespace Kelmora.Engine.Animation;

/// <summary>Computes numbers for the names of parameters and states: the same in every run, and never 0.</summary>
public static class AnimatorHash
{
    public static int Of(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name)
            hash = (hash ^ letter) * 16777619;
        return hash == 0 ? 1 : (int)hash;
    }
}

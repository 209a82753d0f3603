namespace Kelmora.Bases;

[Flags]
public enum BuildStates
{
    Unbuilt = 1,
    Building = 2,
    Built = 4,
}

namespace Kelmora.Foundation;

/// <summary>One shared object per type, for the whole run. Who uses it as scratch space empties it first.</summary>
public static class StaticInstance<T> where T : class, new()
{
    public static readonly T Item = new();
}

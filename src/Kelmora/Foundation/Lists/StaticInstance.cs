namespace Kelmora.Foundation;

/// <summary>
/// One shared object of a type, for the whole run of the program. Code that uses it as temporary
/// storage has to empty it first.
/// </summary>
public static class StaticInstance<T> where T : class, new()
{
    public static readonly T Item = new();
}

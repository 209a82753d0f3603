namespace Kelmora.Engine.Interface;

/// <summary>Counts everything that can change what the interface shows, so that an unchanged page costs nothing.</summary>
internal static class PageChanges
{
    public static int Count;
}

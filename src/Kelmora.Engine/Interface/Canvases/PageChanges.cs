namespace Kelmora.Engine.Interface;

/// <summary>
/// A number that rises with every change that can affect what the interface shows. While it stays the same, nothing has
/// to be updated.
/// </summary>
internal static class PageChanges
{
    public static int Count;
}

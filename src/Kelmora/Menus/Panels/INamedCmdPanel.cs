namespace Kelmora.Menus;

/// <summary>Has a name for the header above it.</summary>
public interface INamedCmdPanel
{
    string? DisplayName { get; }
}

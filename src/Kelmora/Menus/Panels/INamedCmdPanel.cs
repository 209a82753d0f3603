namespace Kelmora.Menus;

/// <summary>A panel with a name, which is shown in the header above it.</summary>
public interface INamedCmdPanel
{
    string? DisplayName { get; }
}

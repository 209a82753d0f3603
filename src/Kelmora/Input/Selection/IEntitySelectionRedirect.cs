namespace Kelmora.Input;

/// <summary>An entity in whose place another one is selected.</summary>
public interface IEntitySelectionRedirect
{
    Component? ResolveSelectable(Performance? performance);
}

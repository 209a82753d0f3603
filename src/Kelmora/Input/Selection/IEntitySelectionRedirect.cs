namespace Kelmora.Input;

/// <summary>Lets something else be selected in its place.</summary>
public interface IEntitySelectionRedirect
{
    Component? ResolveSelectable(Performance? performance);
}

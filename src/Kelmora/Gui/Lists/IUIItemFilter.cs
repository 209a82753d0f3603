namespace Kelmora.Gui;

/// <summary>Chooses which elements of a list are shown.</summary>
public interface IUIItemFilter<Source>
{
    bool FilterItem(Source source);
}

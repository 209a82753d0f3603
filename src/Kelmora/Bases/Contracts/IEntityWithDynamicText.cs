using Kelmora.Gui;

namespace Kelmora.Bases;

/// <summary>Fills in the texts of its own panel.</summary>
public interface IEntityWithDynamicText
{
    void PushDynamicText(DynamicText text);
}

using Kelmora.Gui;

namespace Kelmora.Bases;

/// <summary>An entity that fills in the texts of its own panel.</summary>
public interface IEntityWithDynamicText
{
    void PushDynamicText(DynamicText text);
}

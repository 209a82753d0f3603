using Kelmora.Gui;

namespace Kelmora.Store;

/// <summary>Fills in the texts of the dialog that sells it.</summary>
public interface IModificationWithDynamicText
{
    void ApplyDynamicItems(StoreContext context, DynamicText text);
}

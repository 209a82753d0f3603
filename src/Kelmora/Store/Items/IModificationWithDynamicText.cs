using Kelmora.Gui;

namespace Kelmora.Store;

/// <summary>A modification that fills in texts of the dialogue in which it is sold.</summary>
public interface IModificationWithDynamicText
{
    void ApplyDynamicItems(StoreContext context, DynamicText text);
}

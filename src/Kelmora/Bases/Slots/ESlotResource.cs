using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A slot for one currency.</summary>
public class ESlotResource : ESlotBase
{
    public Currency? Currency;
}

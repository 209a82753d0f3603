using Kelmora.Menus;

namespace Kelmora.Bases;

/// <summary>An entity that can replace the panel that opens for it.</summary>
public interface IEntityCustomUI
{
    void ApplyUIOverride(ref UICommandPanel? panel);
}

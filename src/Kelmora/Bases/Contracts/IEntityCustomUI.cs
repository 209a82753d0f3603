using Kelmora.Menus;

namespace Kelmora.Bases;

/// <summary>May bring a panel of its own.</summary>
public interface IEntityCustomUI
{
    void ApplyUIOverride(ref UICommandPanel? panel);
}

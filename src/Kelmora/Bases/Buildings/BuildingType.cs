using Kelmora.Engine.Interface;
using Kelmora.Mathematics;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A kind of building: its price, the supply it uses, and the cells of the building ground it covers.</summary>
public class BuildingType : EntityType
{
    private const int RowBits = 32;

    public string Description = "";

    /// <summary>The words by which slots, menus and scripts find this kind of building.</summary>
    public string[] Keywords = [];

    public ResourceSet Cost = new(null, 80);

    /// <summary>The supply that the building uses while it has power.</summary>
    public ResourceSet SupplyCost;

    /// <summary>A row of bits for each row of cells that the building covers; empty when it covers its whole rectangle.</summary>
    public uint[] BuildMask = [];

    public Sprite? BuildGridIcon;

    /// <summary>Whether menus offer this kind of building.</summary>
    public bool IsUnlocked = true;

    /// <summary>Whether the kind has a keyword. Its name counts as one.</summary>
    public bool HasKeyword(string name) => Name == name || Array.IndexOf(Keywords, name) >= 0;

    /// <summary>Whether the building covers a cell. Cells beyond the mask count as covered.</summary>
    public bool GetCell(PointH cell) =>
        cell.PackedY < 0 || cell.PackedY >= BuildMask.Length || (BuildMask[cell.PackedY] >> (cell.PackedX & (RowBits - 1)) & 1) != 0;

    public void SetCell(PointH cell, bool value)
    {
        var bit = 1u << (cell.PackedX & (RowBits - 1));
        if (value)
            BuildMask[cell.PackedY] |= bit;
        else
            BuildMask[cell.PackedY] &= ~bit;
    }
}

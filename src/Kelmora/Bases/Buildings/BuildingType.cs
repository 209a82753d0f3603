using Kelmora.Engine.Interface;
using Kelmora.Mathematics;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A kind of building: what it costs, what it draws, and which cells of the building ground it covers.</summary>
public class BuildingType : EntityType
{
    private const int RowBits = 32;

    public string Description = "";

    /// <summary>What slots, menus and scripts know it by.</summary>
    public string[] Keywords = [];

    public ResourceSet Cost = new(null, 80);

    /// <summary>In use while the building has power.</summary>
    public ResourceSet SupplyCost;

    /// <summary>A row of bits for each row of cells; without any it covers its whole rectangle.</summary>
    public uint[] BuildMask = [];

    public Sprite? BuildGridIcon;

    /// <summary>Whether menus offer it.</summary>
    public bool IsUnlocked = true;

    /// <summary>Its name counts too.</summary>
    public bool HasKeyword(string name) => Name == name || Array.IndexOf(Keywords, name) >= 0;

    /// <summary>Whether it covers a cell; everything beyond the mask is covered.</summary>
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

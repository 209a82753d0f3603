namespace Kelmora.Input;

/// <summary>Marks what a tap sends the squad to.</summary>
public interface IEntityOrderOnClick;

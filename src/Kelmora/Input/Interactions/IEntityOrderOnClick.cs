namespace Kelmora.Input;

/// <summary>Marks a thing to which a tap sends the squad.</summary>
public interface IEntityOrderOnClick;

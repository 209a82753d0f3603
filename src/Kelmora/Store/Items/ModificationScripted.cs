namespace Kelmora.Store;

/// <summary>Marks an object whose effects are defined by a script.</summary>
public class ModificationScripted : Component;

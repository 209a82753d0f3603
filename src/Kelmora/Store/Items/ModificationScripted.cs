namespace Kelmora.Store;

/// <summary>Marks an object whose effects a script tells.</summary>
public class ModificationScripted : Component;

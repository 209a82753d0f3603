namespace Kelmora.ScriptingV2;

/// <summary>A word that the player sees or hears: it begins only where that is allowed.</summary>
public interface ICommandLoud : ICommand;

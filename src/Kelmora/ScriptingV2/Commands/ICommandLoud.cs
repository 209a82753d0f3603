namespace Kelmora.ScriptingV2;

/// <summary>
/// A command that the player sees or hears. The script waits in front of it until such commands are allowed.
/// </summary>
public interface ICommandLoud : ICommand;

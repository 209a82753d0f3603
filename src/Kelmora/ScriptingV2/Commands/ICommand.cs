namespace Kelmora.ScriptingV2;

/// <summary>
/// A command of the script language. All scripts share one object for each command, so a command has to store its
/// data through its context.
/// </summary>
/// <remarks>
/// For new commands: all scripts would share a field of the command, so implement <see cref="ICommandUserData"/> or
/// <see cref="ICommandUserDataObj"/> to store data for each place where the command is used. An object that the script
/// names may no longer exist when the command runs; check for this and do nothing. What <see cref="ICommandInvoke"/>
/// starts must be safe to end twice.
/// </remarks>
public interface ICommand;

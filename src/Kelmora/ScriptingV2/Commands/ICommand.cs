namespace Kelmora.ScriptingV2;

/// <summary>
/// What a word of the script language does. One object serves every place and every execution that uses the word, so
/// what it must remember it keeps in the slot of its context.
/// </summary>
/// <remarks>
/// When you write one: a field of the command would be shared by all scripts that use the word; <see cref="ICommandUserData"/>
/// or <see cref="ICommandUserDataObj"/> gives each place its own slot. The thing a script names may be gone when the word
/// runs: test it and end quietly. Whatever <see cref="ICommandInvoke"/> begins must be safe to end twice.
/// </remarks>
public interface ICommand;

namespace Kelmora.ScriptingV2;

/// <summary>
/// What a word of the script language does. One object serves every place and every execution that uses the word, so
/// what it must remember it keeps in the slot of its context.
/// </summary>
public interface ICommand;

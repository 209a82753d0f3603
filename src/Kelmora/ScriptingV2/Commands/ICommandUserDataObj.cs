namespace Kelmora.ScriptingV2;

/// <summary>Gives each place a word is used at an object to remember, in every execution.</summary>
public interface ICommandUserDataObj : ICommand;

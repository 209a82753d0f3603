namespace Kelmora.ScriptingV2;

/// <summary>Gives each place a word is used at a number to remember, in every execution.</summary>
public interface ICommandUserData : ICommand;

namespace Kelmora.ScriptingV2;

/// <summary>A command that can store a number for each place where it is used, separately in every execution.</summary>
public interface ICommandUserData : ICommand;

namespace Kelmora.ScriptingV2;

/// <summary>An object for which a script can run. Commands use the other interfaces that it implements.</summary>
public interface IExecutionContext;

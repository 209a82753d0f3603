namespace Kelmora.Engine.Animation;

/// <summary>
/// The kind of a parameter. A trigger is a switch that is turned off again by the change that it causes.
/// </summary>
public enum ParameterKind { Float, Bool, Trigger }

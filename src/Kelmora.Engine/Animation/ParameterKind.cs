namespace Kelmora.Engine.Animation;

/// <summary>A trigger is a switch that the change it brings about turns off again.</summary>
public enum ParameterKind { Float, Bool, Trigger }

namespace Kelmora.Engine.Devices;

/// <summary>A piece of typed text, or an editing key that was pressed or repeated, for text fields.</summary>
/// <param name="IsShift">Whether Shift was held at that moment.</param>
/// <param name="IsCommand">Whether Control, or the Command key of other keyboards, was held at that moment.</param>
public readonly record struct TypedInput(string? Text, Key Key, bool IsRepeat, bool IsShift = false, bool IsCommand = false);

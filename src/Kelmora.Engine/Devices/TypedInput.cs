namespace Kelmora.Engine.Devices;

/// <summary>What a text field hears, in the order it was typed: a piece of text, or a key going down or repeating.</summary>
/// <param name="IsShift">Shift was held at that moment; by the end of the frame it may not be.</param>
/// <param name="IsCommand">Control was held, or the key that does its work on other keyboards.</param>
public readonly record struct TypedInput(string? Text, Key Key, bool IsRepeat, bool IsShift = false, bool IsCommand = false);

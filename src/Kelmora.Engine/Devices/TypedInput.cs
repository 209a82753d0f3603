namespace Kelmora.Engine.Devices;

/// <summary>What a text field hears, in the order it was typed: a piece of text, or a key going down or repeating.</summary>
public readonly record struct TypedInput(string? Text, Key Key, bool IsRepeat);

namespace Kelmora.Input;

/// <summary>A provider that stands for another object, by which it can be found in the stack.</summary>
public interface ICameraRedirect
{
    object? Reference { get; }
}

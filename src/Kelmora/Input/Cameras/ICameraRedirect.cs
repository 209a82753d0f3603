namespace Kelmora.Input;

/// <summary>A provider that stands for another object.</summary>
public interface ICameraRedirect
{
    object? Reference { get; }
}

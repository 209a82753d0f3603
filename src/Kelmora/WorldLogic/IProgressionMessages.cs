namespace Kelmora.WorldLogic;

/// <summary>Understands messages by which progressions tell it what to do.</summary>
public interface IProgressionMessages
{
    /// <summary>False when it does not know the message.</summary>
    bool Receive(string message, bool isOn);
}

namespace Kelmora.WorldLogic;

/// <summary>An object that can receive messages from a progression.</summary>
public interface IProgressionMessages
{
    /// <summary>Returns false when the message is unknown.</summary>
    bool Receive(string message, bool isOn);
}

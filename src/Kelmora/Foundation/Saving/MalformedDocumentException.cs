namespace Kelmora.Foundation;

/// <summary>Thrown when a text is no complete save document: it is damaged, cut off, or in an unknown form.</summary>
public sealed class MalformedDocumentException(string message, Exception? cause = null)
    : NotImplementedException(message, cause);

namespace Kelmora.Foundation;

/// <summary>
/// The one error of a text that is no whole save document: damaged, cut off, or in a form this reader does
/// not implement.
/// </summary>
public sealed class MalformedDocumentException(string message, Exception? cause = null)
    : NotImplementedException(message, cause);

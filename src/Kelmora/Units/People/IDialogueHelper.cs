namespace Kelmora.Units;

/// <summary>An entity that names the dialogue template in which it speaks.</summary>
public interface IDialogueHelper
{
    string? GetDlgTemplate();
}

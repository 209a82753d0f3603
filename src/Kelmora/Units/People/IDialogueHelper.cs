namespace Kelmora.Units;

/// <summary>Names the dialogue template in which it speaks.</summary>
public interface IDialogueHelper
{
    string? GetDlgTemplate();
}

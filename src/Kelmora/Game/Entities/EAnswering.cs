using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora;

/// <summary>A thing in the land that answers a click with a sound and a word, the next word each time.</summary>
public sealed class EAnswering : MonoEntity, IEntityTappable
{
    public string[] Words = [];
    public AudioClipBundle? Sound;

    private int _next;

    public void NotifyTapped(UXEntityTapInteraction interaction, Performance performance)
    {
        Sound.PlayOrNull();
        if (Words.Length == 0)
            return;
        // The word appears at the pointer, because the middle of a large thing, such as a ship, can be far away.
        Game.Instance?.PlayUI?.ShowToolAlert(Words[_next], performance.PositionCurrent);
        _next = (_next + 1) % Words.Length;
    }
}

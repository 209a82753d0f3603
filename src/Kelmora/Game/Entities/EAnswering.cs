using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora;

/// <summary>Lies or stands in the land for everybody to look at, and answers a tap: with a sound, and with one word after the other.</summary>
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
        // Over the finger: something as large as a ship has its middle elsewhere.
        Game.Instance?.PlayUI?.ShowToolAlert(Words[_next], performance.PositionCurrent);
        _next = (_next + 1) % Words.Length;
    }
}

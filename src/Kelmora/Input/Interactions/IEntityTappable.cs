namespace Kelmora.Input;

/// <summary>A thing that reacts to a tap.</summary>
public interface IEntityTappable
{
    void NotifyTapped(UXEntityTapInteraction interaction, Performance performance);
}

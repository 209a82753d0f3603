namespace Kelmora.Input;

/// <summary>Does something when it is tapped.</summary>
public interface IEntityTappable
{
    void NotifyTapped(UXEntityTapInteraction interaction, Performance performance);
}

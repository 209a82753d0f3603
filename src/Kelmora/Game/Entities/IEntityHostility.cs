namespace Kelmora;

/// <summary>Knows friend from foe.</summary>
public interface IEntityHostility
{
    Hostilities GetHostility(Component? source);
}

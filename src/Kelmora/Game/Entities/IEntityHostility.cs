namespace Kelmora;

/// <summary>An entity that is friendly or hostile to others.</summary>
public interface IEntityHostility
{
    Hostilities GetHostility(Component? source);
}

namespace Kelmora;

/// <summary>Stepped by the world: a system, or an entity for as long as it needs it.</summary>
public interface ISystemUpdatable
{
    void Step(in WorldTime time);
}

namespace Kelmora;

/// <summary>An object that is updated in every step of the world.</summary>
public interface ISystemUpdatable
{
    void Step(in WorldTime time);
}

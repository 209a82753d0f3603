namespace Kelmora;

/// <summary>Called every frame for as long as it is registered with an <see cref="Updatables"/>.</summary>
public interface IUpdatable
{
    void OnUpdate();
}

namespace Kelmora;

/// <summary>An object that is called in every frame while it is registered with an <see cref="Updatables"/>.</summary>
public interface IUpdatable
{
    void OnUpdate();
}

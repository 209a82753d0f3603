namespace Kelmora;

/// <summary>Is notified when entities of one type enter or leave the world.</summary>
public interface IEntityListener<in T> where T : MonoEntity
{
    void RegisterEntity(T entity, bool enable);
}

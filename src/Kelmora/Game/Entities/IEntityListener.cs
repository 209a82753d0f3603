namespace Kelmora;

/// <summary>Follows entities of one kind as they appear and leave.</summary>
public interface IEntityListener<in T> where T : MonoEntity
{
    void RegisterEntity(T entity, bool enable);
}

namespace Kelmora;

public partial class MonoEntity
{
    /// <summary>Entities of one kind, held by a container that lets others follow them.</summary>
    public class Collection<T> : List<T> where T : MonoEntity
    {
        /// <summary>Made by the owner with the first listener; the owner also tells it of present members.</summary>
        public HashSet<IEntityListener<T>>? Listeners;

        public void RegisterEntity(T item, bool enable)
        {
            if (enable)
                Add(item);
            else
                Remove(item);
            NotifyListeners(item, enable);
        }

        public void NotifyListeners(T item, bool enable)
        {
            if (Listeners is null)
                return;
            foreach (var listener in new List<IEntityListener<T>>(Listeners))
                listener.RegisterEntity(item, enable);
        }
    }
}

namespace Kelmora;

public partial class MonoEntity
{
    /// <summary>The entities of one type in a container, with listeners that are notified of changes.</summary>
    public class Collection<T> : List<T> where T : MonoEntity
    {
        /// <summary>
        /// Created by the container with the first listener. The container also notifies each new
        /// listener of the present entities.
        /// </summary>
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

using System.Collections;

namespace Kelmora.Input;

public partial class SelectionManager
{
    /// <summary>
    /// While a scope is open, listeners aren't told of changes. They are told once, when it is disposed.
    /// </summary>
    public readonly struct ChangeScope : IDisposable
    {
        public ChangeScope(SelectionManager? manager)
        {
            Manager = manager;
            Hero = manager?.GetHeroEntity();
            if (manager is not null)
                manager._changeScopes++;
        }

        public SelectionManager? Manager { get; }

        /// <summary>The first selected entity at the time when the scope was opened.</summary>
        public MonoEntity? Hero { get; }

        public void Dispose()
        {
            if (Manager is not null && --Manager._changeScopes == 0)
                Manager.TellChanged(Hero);
        }
    }

    /// <summary>Goes through the selected entities, which may change meanwhile.</summary>
    public struct Enumerator(SelectionManager manager) : IEnumerator<MonoEntity>
    {
        private int _index = -1;

        public readonly MonoEntity Current => manager._items[_index].Entity;
        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => ++_index < manager.Count;
        public void Reset() => _index = -1;
        public readonly void Dispose() { }
    }
}

using System.Collections;

namespace Kelmora.Input;

public partial class SelectionManager
{
    /// <summary>Changes made while it is open are told once, at its end.</summary>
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

        /// <summary>The hero when it was opened.</summary>
        public MonoEntity? Hero { get; }

        public void Dispose()
        {
            if (Manager is not null && --Manager._changeScopes == 0)
                Manager.TellChanged(Hero);
        }
    }

    /// <summary>Goes through the selected, also while they change.</summary>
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

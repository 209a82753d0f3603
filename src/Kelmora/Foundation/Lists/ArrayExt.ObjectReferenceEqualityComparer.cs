using System.Runtime.CompilerServices;

namespace Kelmora.Foundation;

public static partial class ArrayExt
{
    /// <summary>Tells objects apart by identity, whatever their own equality says.</summary>
    public sealed class ObjectReferenceEqualityComparer<T> : IEqualityComparer<T>
    {
        public static readonly ObjectReferenceEqualityComparer<T> Default = new();

        public bool Equals(T? x, T? y) => ReferenceEquals(x, y);
        public int GetHashCode([DisallowNull] T obj) => RuntimeHelpers.GetHashCode(obj);
    }
}

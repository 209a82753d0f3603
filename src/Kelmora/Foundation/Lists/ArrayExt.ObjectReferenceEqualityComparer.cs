using System.Runtime.CompilerServices;

namespace Kelmora.Foundation;

public static partial class ArrayExt
{
    /// <summary>Compares objects by identity, even when they define an equality of their own.</summary>
    public sealed class ObjectReferenceEqualityComparer<T> : IEqualityComparer<T>
    {
        public static readonly ObjectReferenceEqualityComparer<T> Default = new();

        public bool Equals(T? x, T? y) => ReferenceEquals(x, y);
        public int GetHashCode([DisallowNull] T obj) => RuntimeHelpers.GetHashCode(obj);
    }
}

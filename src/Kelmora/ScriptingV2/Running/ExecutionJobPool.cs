namespace Kelmora.ScriptingV2;

/// <summary>
/// Stores objects for commands that can only store a number. Ids start at 1; 0 and -1 mean that there is no object.
/// </summary>
public static class ExecutionJobPool
{
    public static int RequireNewJob<T>(T? value = default) => Pool<T>.Add(value);

    public static T? GetJob<T>(int id, T? defaultValue = default) =>
        Pool<T>.Has(id) ? Pool<T>.Jobs[id - 1].Value : defaultValue;

    public static void SetJob<T>(int id, T? value)
    {
        if (Pool<T>.Has(id))
            Pool<T>.Jobs[id - 1] = (value, true);
    }

    /// <summary>Removes the object and returns it. Its id can then be used for another object.</summary>
    public static T? ReturnJob<T>(ref int id)
    {
        var value = GetJob<T>(id);
        if (Pool<T>.Has(id))
        {
            Pool<T>.Jobs[id - 1] = default;
            Pool<T>.Free.Push(id);
        }
        id = -1;
        return value;
    }

    private static class Pool<T>
    {
        public static readonly List<(T? Value, bool IsUsed)> Jobs = [];
        public static readonly Stack<int> Free = new();

        public static bool Has(int id) => id > 0 && id <= Jobs.Count && Jobs[id - 1].IsUsed;

        public static int Add(T? value)
        {
            if (Free.TryPop(out var id))
            {
                Jobs[id - 1] = (value, true);
                return id;
            }

            Jobs.Add((value, true));
            return Jobs.Count;
        }
    }
}

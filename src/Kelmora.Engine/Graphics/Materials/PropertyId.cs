namespace Kelmora.Engine.Graphics;

/// <summary>
/// The name of a shader value as a small number. Kept in a static field, it saves looking up the name each time.
/// </summary>
public readonly record struct PropertyId(int Index)
{
    private static readonly Dictionary<string, int> Indices = [];
    private static readonly List<string> Names = [];

    public string Name
    {
        get
        {
            lock (Names)
                return Names[Index];
        }
    }

    public static PropertyId Of(string name)
    {
        lock (Names)
        {
            if (!Indices.TryGetValue(name, out var index))
            {
                index = Names.Count;
                Names.Add(name);
                Indices.Add(name, index);
            }
            return new(index);
        }
    }

    public static implicit operator PropertyId(string name) => Of(name);

    public override string ToString() => Name;
}

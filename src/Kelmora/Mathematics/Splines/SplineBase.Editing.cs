namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>Removes one link. <see cref="UpdateCacheValues"/> has to be called afterwards.</summary>
    public virtual void RemoveNextNode(int n2, int nn) =>
        Nodes[n2].NextNodes = SpliceArray(Nodes[n2].NextNodes, nn, -1);

    /// <summary>
    /// Removes a node, and links those before it to those after it. <see cref="UpdateCacheValues"/> has to be called
    /// afterwards.
    /// </summary>
    public virtual void DeleteNode(int n1)
    {
        var successors = Nodes[n1].NextNodes;
        for (var i = 0; i < Nodes.Length; i++)
        {
            if (i != n1 && Array.IndexOf(Nodes[i].NextNodes, n1) >= 0)
                Nodes[i].NextNodes = Bypass(Nodes[i].NextNodes, n1, successors);
        }

        SpliceNodeId(n1, -1);
        NotifyWatchers();
    }

    /// <summary>Inserts a copy right after a node and returns its id.</summary>
    /// <param name="insertInChain">Whether the copy is put between the node and those after it.</param>
    public virtual int DuplicateNode(int n1, bool insertInChain = true)
    {
        var copy = n1 + 1;
        SpliceNodeId(copy, 1);
        Nodes[copy] = Nodes[n1] with { NextNodes = [.. Nodes[n1].NextNodes], LinkI = 0 };
        if (insertInChain)
            Nodes[n1].NextNodes = [copy];

        UpdateCacheValues();
        NotifyWatchers();
        return copy;
    }

    public virtual void SetNodePosition(int n1, Vector3 position)
    {
        Nodes[n1].Position = position;
        UpdateCacheValues();
        NotifyWatchers();
    }

    public virtual void SetNodeDirection(int n1, Vector3 direction)
    {
        Nodes[n1].Direction = direction;
        UpdateCacheValues();
        NotifyWatchers();
    }

    /// <summary>A copy of the array with elements inserted at an index (delta above 0) or removed (below 0).</summary>
    protected static T[] SpliceArray<T>(T[] array, int index, int delta)
    {
        var spliced = new T[array.Length + delta];
        Array.Copy(array, spliced, index);
        var from = delta < 0 ? index - delta : index;
        Array.Copy(array, from, spliced, from + delta, array.Length - from);
        return spliced;
    }

    // Inserts or removes nodes at an index, and renumbers all references to the nodes after them.
    private void SpliceNodeId(int id, int delta)
    {
        if (delta < 0)
            EntryPoints = Array.FindAll(EntryPoints, entry => entry < id || entry >= id - delta);
        Renumber(EntryPoints, id, delta);
        Nodes = SpliceArray(Nodes, id, delta);
        foreach (ref var node in Nodes.AsSpan())
            Renumber(node.NextNodes, id, delta);

        static void Renumber(int[]? ids, int from, int delta)
        {
            foreach (ref var id in ids.AsSpan())
            {
                if (id >= from)
                    id += delta;
            }
        }
    }

    private static int[] Bypass(int[] nextNodes, int removed, int[] successors)
    {
        List<int> joined = [.. nextNodes];
        for (var i = joined.IndexOf(removed); i >= 0; i = joined.IndexOf(removed))
        {
            var at = i + 1;
            foreach (var successor in successors)
            {
                if (!joined.Contains(successor))
                    joined.Insert(at++, successor);
            }

            joined.RemoveAt(i);
        }

        return [.. joined];
    }
}

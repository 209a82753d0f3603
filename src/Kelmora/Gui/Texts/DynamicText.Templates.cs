/*
 * Splits the texts of a screen into fixed pieces and placeholder ids, so that Push can join them
 * again without a search. Initialise sends the texts through Cut, which collects into static lists
 * shared by all instances, then copies the lists into arrays and empties them. Ids follow the
 * first appearance of a name across all texts, and index names, values and references alike.
 */
namespace Kelmora.Gui;

partial class DynamicText
{
    private static readonly List<string> Pieces = [];
    private static readonly List<int> Ids = [];
    private static readonly List<string> Names = [];
    private static readonly List<(int Id, int Text)> References = [];

    /// <summary>A text that is divided at its placeholders: a piece, a value, a piece, a value, and so on.</summary>
    private struct TextData
    {
        public string[] Statics;
        public int[] Dynamics;
        public bool Dirty;
    }

    private struct DynamicState
    {
        public string Value;

        /// <summary>The game time when the value last changed.</summary>
        public float Time;

        public int Hash;
        public bool HasHash;

        /// <summary>The format of the value, because the same number reads differently in another one.</summary>
        public (int, int) Layout;
    }

    /// <summary>Finds the placeholders in the present texts, and clears all values.</summary>
    public void Initialise()
    {
        // The texts must still hold their placeholders here. Push overwrites them with the filled
        // text, in which a second run no longer finds the names.
        _data = new TextData[Items.Length];
        _isDirty = false;
        for (var i = 0; i < Items.Length; i++)
        {
            if (Items[i].IsAlive())
                Cut(Items[i]!.Value, i);
            else
                Log.Error("DYNAMICTEXT: Invalid text detected");
            // A text that is gone still gets an entry, with empty arrays, so that indexes match
            // those of Items.
            _data[i] = new TextData { Statics = [.. Pieces], Dynamics = [.. Ids] };
            Pieces.Clear();
            Ids.Clear();
        }

        _dynamicNames = [.. Names];
        _dynamicValues = new DynamicState[Names.Count];
        // HasHash stays false, so the first hashed value passes Stamp, even if its hash is -1.
        Array.Fill(_dynamicValues, new DynamicState { Value = NeverSet, Hash = -1 });
        _dynamicReferences = new int[Names.Count][];
        for (var id = 0; id < _dynamicReferences.Length; id++)
        {
            var texts = new List<int>();
            foreach (var reference in References)
                if (reference.Id == id)
                    texts.Add(reference.Text);
            _dynamicReferences[id] = [.. texts];
        }
        Names.Clear();
        References.Clear();
    }

    /// <summary>
    /// Adds a piece before each placeholder, even an empty one, because Push pairs them by index:
    /// "{{A}}/{{B}}" as the first text gives the pieces "" and "/" and the ids 0 and 1.
    /// </summary>
    private static void Cut(string template, int text)
    {
        for (var at = 0; at < template.Length;)
        {
            var open = template.IndexOf(Opening, at, StringComparison.Ordinal);
            if (open < 0)
            {
                Pieces.Add(template[at..]);
                return;
            }
            var nameStart = open + Opening.Length;
            var close = template.IndexOf(Closing, nameStart, StringComparison.Ordinal);
            if (close < 0)
            {
                Log.Error("Unable to find }} in " + template);
                return;
            }
            Pieces.Add(template[at..open]);
            var name = template[nameStart..close];
            var id = Names.IndexOf(name);
            if (id < 0)
            {
                id = Names.Count;
                Names.Add(name);
            }
            Ids.Add(id);
            References.Add((id, text));
            at = close + Closing.Length;
        }
    }
}

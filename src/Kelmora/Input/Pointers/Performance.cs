namespace Kelmora.Input;

/// <summary>One gesture: all fingers together, or the mouse. At most one interaction owns it at a time.</summary>
public sealed partial class Performance
{
    private readonly List<Pointer> _pointers = [];

    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>Who owns the gesture, if anyone does.</summary>
    public IInteraction? Interaction { get; private set; }

    /// <summary>
    /// Ends what owns the gesture and offers it to another, or to none. Interactions end themselves this way too.
    /// </summary>
    /// <returns>Whether someone owns it now.</returns>
    public bool SetInteraction(IInteraction? interaction, bool cancel)
    {
        if (Interaction is { } owner)
        {
            // Gone before it is told, so that it is told once, whatever it does in the call.
            Interaction = null;
            if (cancel)
                owner.OnCancel(this);
            else
                owner.OnEnd(this);
        }
        Interaction = interaction;
        if (interaction is not null && !interaction.OnBegin(this))
            Interaction = null;
        return Interaction is not null;
    }

    public override string ToString() => $"x{_pointers.Count}";

    internal void Register(Pointer pointer, bool enable)
    {
        if (enable)
            _pointers.Add(pointer);
        else
            _pointers.Remove(pointer);
    }
}

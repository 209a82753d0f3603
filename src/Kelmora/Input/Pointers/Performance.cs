namespace Kelmora.Input;

/// <summary>A gesture of all fingers together, or of the mouse. At most one interaction owns it at a time.</summary>
public sealed partial class Performance
{
    private readonly List<Pointer> _pointers = [];

    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>The interaction that owns the gesture, or null.</summary>
    public IInteraction? Interaction { get; private set; }

    /// <summary>
    /// Ends the interaction that owns the gesture, and offers the gesture to another one, or with null to none.
    /// Interactions also end themselves this way.
    /// </summary>
    /// <returns>Whether an interaction owns the gesture now.</returns>
    public bool SetInteraction(IInteraction? interaction, bool cancel)
    {
        if (Interaction is { } owner)
        {
            // The owner is cleared before the call, so that an interaction that calls this method again isn't told twice.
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

namespace Kelmora.Input;

public sealed partial class Performance
{
    // Buttons of the last frame lie this many bits above those of now.
    private const int PreviousShift = 4;

    /// <summary>Selects pointers by their buttons, now and a frame ago.</summary>
    [Flags]
    public enum StateMask : uint
    {
        None = 0,
        AnyButtonDown = 0x0F,
        ButtonLeft = 0x11,
        ButtonRight = 0x22,
        ButtonMiddle = 0x44,
        AnyButton = 0xFF,

        /// <summary>No button, now or a frame ago.</summary>
        Hover = 0x1000,

        Anything = 0xFFFF,
    }

    public static StateMask GetStateMask(Pointer pointer)
    {
        var mask = (StateMask)(pointer.ButtonMaskCurrent | (pointer.ButtonMaskPrevious << PreviousShift));
        return mask == StateMask.None ? StateMask.Hover : mask;
    }
}

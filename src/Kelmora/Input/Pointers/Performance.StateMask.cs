namespace Kelmora.Input;

public sealed partial class Performance
{
    // The buttons of the last frame are this many bits higher than the present ones.
    private const int PreviousShift = 4;

    /// <summary>Selects pointers by the buttons that are held now or were held in the last frame.</summary>
    [Flags]
    public enum StateMask : uint
    {
        None = 0,
        AnyButtonDown = 0x0F,
        ButtonLeft = 0x11,
        ButtonRight = 0x22,
        ButtonMiddle = 0x44,
        AnyButton = 0xFF,

        /// <summary>Pointers without any button, now and in the last frame.</summary>
        Hover = 0x1000,

        Anything = 0xFFFF,
    }

    public static StateMask GetStateMask(Pointer pointer)
    {
        var mask = (StateMask)(pointer.ButtonMaskCurrent | (pointer.ButtonMaskPrevious << PreviousShift));
        return mask == StateMask.None ? StateMask.Hover : mask;
    }
}

namespace Kelmora.Gui;

partial class UIDialogueTemplate
{
    /// <summary>How a part of the box appears.</summary>
    /// <param name="Delay">Seconds before the first letter or button.</param>
    /// <param name="Rate">10 types at the usual pace, more is slower.</param>
    /// <param name="WaitForComplete">What comes after it waits for its last letter.</param>
    public readonly record struct AnimationOptions(
        AnimationOptions.Types Type = AnimationOptions.Types.None, float Delay = 0, float Rate = 10, bool WaitForComplete = false)
    {
        public AnimationOptions() : this(Types.None)
        {
        }

        public enum Types
        {
            None = 0,

            /// <summary>Letters fade in.</summary>
            Typewriter = 1,

            /// <summary>Letters grow.</summary>
            Size = 2,

            /// <summary>Letters fall into place.</summary>
            DropIn = 3,
        }
    }
}

namespace Kelmora.Gui;

partial class UIDialogueTemplate
{
    /// <summary>How a part of the box appears.</summary>
    /// <param name="Delay">Seconds before the first letter or button.</param>
    /// <param name="Rate">For letters, 10 is the usual pace, and more is slower. For buttons, how many appear in a
    /// second.</param>
    /// <param name="WaitForComplete">Whether the next part waits for the last letter of this one.</param>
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

/*
 * Makes a page awaitable by turning its next OnActivate with false into the continuation of the
 * awaiting method.
 */
using System.Runtime.CompilerServices;

namespace Kelmora.Gui;

partial class UIPage
{
    public Awaiter GetAwaiter() => new(this);

    /// <summary>Continues the awaiting method when the page closes, in the middle of the transition.</summary>
    public readonly struct Awaiter(UIPage page) : INotifyCompletion
    {
        public bool IsCompleted => !page.IsActive;

        public bool GetResult() => true;

        public void OnCompleted(Action continuation)
        {
            // A local function in a struct cannot capture the constructor's parameter, so it needs
            // this copy.
            var awaited = page;
            awaited.OnActivate += GoOn;

            void GoOn(bool isActive)
            {
                if (isActive)
                    return;
                // Unsubscribes first, so that the method continues only once, even if it opens and
                // closes the page again.
                awaited.OnActivate -= GoOn;
                continuation();
            }
        }

        public Awaiter GetAwaiter() => this;
    }
}

/*
 * Lets callers await a purchase whether its result is known at once or comes later. A known result
 * converts implicitly to an awaiter without a callback, which is already completed. For a pending
 * one, the awaiter shares a CallbackData with the code that later calls NotifyResult.
 */
using System.Runtime.CompilerServices;

namespace Kelmora.Store;

public partial class StoreContext
{
    /// <summary>Awaits the result of a purchase, which may already be there.</summary>
    public readonly struct PurchaseAwaiter : INotifyCompletion
    {
        public CallbackData? Callback { get; init; }
        public StorePurchaseResult Result { get; init; }

        public bool IsCompleted => Callback is not { Result.IsPending: true };

        public static implicit operator PurchaseAwaiter(StorePurchaseResult result) => new() { Result = result };

        public PurchaseAwaiter GetAwaiter() => this;
        /// <summary>
        /// The callback's result takes precedence, and Result counts only without a callback.
        /// </summary>
        public StorePurchaseResult GetResult() => Callback?.Result ?? Result;

        public void OnCompleted(Action continuation)
        {
            if (IsCompleted)
                continuation();
            else
                Callback!.Continuation = continuation;
        }

        /// <summary>Holds the result of a purchase that isn't decided yet.</summary>
        public sealed class CallbackData
        {
            public Action? Continuation;
            public StorePurchaseResult Result { get; private set; } = StorePurchaseResult.None;

            public void NotifyResult(StorePurchaseResult result)
            {
                // The result must be stored first, because the continuation reads it through
                // GetResult.
                Result = result;
                Continuation?.Invoke();
            }
        }
    }
}

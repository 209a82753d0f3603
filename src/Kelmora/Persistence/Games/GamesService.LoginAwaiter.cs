using System.Runtime.CompilerServices;

namespace Kelmora.Persistence;

public sealed partial class GamesService
{
    /// <summary>Awaited, waits for the end of an attempt to sign in, and tells whether the player is.</summary>
    public readonly struct LoginAwaiter : INotifyCompletion
    {
        /// <summary>Waits for the attempt that runs now, if one does.</summary>
        public static LoginAwaiter Running => default;

        public bool IsCompleted => !IsLoggingIn;
        public LoginAwaiter GetAwaiter() => this;
        public bool GetResult() => IsLoggedIn;
        public void OnCompleted(Action continuation) => Current!._onLoginResult += continuation;
    }
}

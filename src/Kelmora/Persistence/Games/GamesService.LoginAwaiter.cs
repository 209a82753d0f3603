using System.Runtime.CompilerServices;

namespace Kelmora.Persistence;

public sealed partial class GamesService
{
    /// <summary>Awaits the end of the current attempt to sign in, and gives whether the player is signed in.</summary>
    public readonly struct LoginAwaiter : INotifyCompletion
    {
        /// <summary>Awaits the attempt to sign in that is under way. Completes at once when there is none.</summary>
        public static LoginAwaiter Running => default;

        public bool IsCompleted => !IsLoggingIn;
        public LoginAwaiter GetAwaiter() => this;
        public bool GetResult() => IsLoggedIn;
        public void OnCompleted(Action continuation) => Current!._onLoginResult += continuation;
    }
}

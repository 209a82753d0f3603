using Kelmora.Foundation;
using Kelmora.Menus;

namespace Kelmora.Persistence;

/// <summary>
/// The one way to the service that knows the player by name: signing in, achievements and scores. Nothing that needs a
/// player does anything, or fails, while nobody is signed in.
/// </summary>
public sealed partial class GamesService : Singleton<GamesService>
{
    private static readonly RunValue<IGamesPlatform?> PlayPlatform = new();

    /// <summary>Shows what the service keeps.</summary>
    public CrossSceneReference<UIServiceList>? ListUI;

    private TimedEvent<bool> _signedIn;
    private bool _isLoggingIn;
    private Action? _onLoginResult;
    private Action<bool>? _onLogin;

    /// <summary>Hears when the player signs in or out.</summary>
    public interface IOnLoginCallback
    {
        void NotifyLoginResult(bool isSignedIn);
    }

    public static GamesUser? loggedInUser => PlayPlatform.Value?.LocalUser;
    public static bool IsLoggedIn => loggedInUser is not null;
    public static string Username => loggedInUser?.Name ?? "";
    public static ISavedGames? SavedGames => PlayPlatform.Value?.SavedGames;

    /// <summary>An attempt to sign in is running.</summary>
    public static bool IsLoggingIn => Current?._isLoggingIn == true;

    public float TimeSinceLoggingIn => _signedIn.TimeSinceEvent;

    private static GamesService? Current => Instance.IsAlive() ? Instance : null;

    /// <summary>Another service than that of this machine comes before the game's own asks for one.</summary>
    public static void RequireGamesService(IGamesPlatform? platform = null) => PlayPlatform.Value ??= platform ?? new LocalGames();

    /// <summary>Await what it returns to learn whether the player is signed in at the end of it.</summary>
    /// <param name="silent">Asks him nothing.</param>
    public static LoginAwaiter Login(bool silent)
    {
        if (!IsLoggedIn)
            Current?.BeginLogin(silent);
        return default;
    }

    public static void Logout()
    {
        PlayPlatform.Value?.SignOut();
        Current?.NotifyLoginResult();
    }

    /// <param name="prewarm">Calls a listener at once where the player is signed in already.</param>
    public static void RegisterOnLogin(IOnLoginCallback listener, bool enable, bool prewarm = false)
    {
        if (Current is not { } service)
            return;
        service._onLogin -= listener.NotifyLoginResult;
        if (enable)
            service._onLogin += listener.NotifyLoginResult;
        if (prewarm && IsLoggedIn)
            listener.NotifyLoginResult(enable);
    }

    public void NotifyLoginResult()
    {
        _isLoggingIn = false;
        RequireLoginState(IsLoggedIn);
        PersistenceAdapter.InvokeAndNull(ref _onLoginResult);
    }

    protected override void OnCreate()
    {
        RequireGamesService();
        Login(silent: true);
    }

    private void BeginLogin(bool silent)
    {
        _isLoggingIn = true;
        RequireLoginState(false);
        try
        {
            PlayPlatform.Value!.Authenticate(silent, (isSuccess, message) =>
            {
                Log.Message($"[SERVICE] Login silent: {silent} result: {isSuccess} {message}");
                NotifyLoginResult();
            });
        }
        catch (Exception error)
        {
            Log.Message($"[SERVICE] Login failed! {error.Message}");
            NotifyLoginResult();
        }
    }

    private void RequireLoginState(bool isSignedIn)
    {
        if (isSignedIn == _signedIn.Value)
            return;
        _signedIn.Set(isSignedIn);
        _onLogin.Each(listener => listener(isSignedIn));
    }
}

using Kelmora.Foundation;
using Kelmora.Menus;

namespace Kelmora.Persistence;

/// <summary>
/// Access to the games service: signing in, achievements, scores and saves in the cloud. While the player is signed
/// out, calls that need an account do nothing and don't fail.
/// </summary>
public sealed partial class GamesService : Singleton<GamesService>
{
    private static readonly RunValue<IGamesPlatform?> PlayPlatform = new();

    /// <summary>The page that lists achievements, scores or saves.</summary>
    public CrossSceneReference<UIServiceList>? ListUI;

    private TimedEvent<bool> _signedIn;
    private bool _isLoggingIn;
    private Action? _onLoginResult;
    private Action<bool>? _onLogin;

    /// <summary>Is called when the player signs in or out.</summary>
    public interface IOnLoginCallback
    {
        void NotifyLoginResult(bool isSignedIn);
    }

    public static GamesUser? loggedInUser => PlayPlatform.Value?.LocalUser;
    public static bool IsLoggedIn => loggedInUser is not null;
    public static string Username => loggedInUser?.Name ?? "";
    public static ISavedGames? SavedGames => PlayPlatform.Value?.SavedGames;

    /// <summary>True while an attempt to sign in is under way.</summary>
    public static bool IsLoggingIn => Current?._isLoggingIn == true;

    public float TimeSinceLoggingIn => _signedIn.TimeSinceEvent;

    private static GamesService? Current => Instance.IsAlive() ? Instance : null;

    /// <summary>
    /// Chooses the games service. Only the first call has an effect; without a platform it is the service of this
    /// machine.
    /// </summary>
    public static void RequireGamesService(IGamesPlatform? platform = null) => PlayPlatform.Value ??= platform ?? new LocalGames();

    /// <summary>Signs the player in. Awaiting the returned value gives whether he is signed in afterwards.</summary>
    /// <param name="silent">Whether to sign in without asking the player anything.</param>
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

    /// <param name="prewarm">Whether to call the listener at once when the player is already signed in.</param>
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

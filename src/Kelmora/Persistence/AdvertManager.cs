namespace Kelmora.Persistence;

/// <summary>Adverts that pay when they are watched. There are none until a provider is set up.</summary>
[StandIn]
public class AdvertManager : Component
{
    private static readonly Lazy<bool> DebugMode = new(static () => Preferences.GetInt("PPDebugAds") > 0);

    public static bool GetDebugMode() => DebugMode.Value;

    public virtual bool GetIsAdvertReady() => false;
}

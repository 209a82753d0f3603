using System.Globalization;

namespace Kelmora.Persistence;

/// <summary>The names under which the player sees the slots.</summary>
public static class SaveNames
{
    public static string Of(string key) => key switch
    {
        "P_Save" => "Last save",
        "P_Backup1" => "The one before",
        "P_Backup2" => "Earlier",
        "P_Backup3" => "Earlier still",
        "P_Backup4" => "Older",
        PersistenceAdapterPP.CustomKey => "Saved by hand",
        GameSaveLoader.DefaultCloudKey => "Cloud",
        GameSaveLoader.DefaultCloudKey + GameSaveLoader.AsideSuffix => "Cloud, before that",
        _ => PersistenceAdapterPP.IsBackup(key) ? "Older still" : key,
    };

    /// <summary>The day and time for the player, in his time zone.</summary>
    public static string Of(DateTime? time) => time?.ToLocalTime().ToString("ddd d MMM, HH:mm", CultureInfo.InvariantCulture) ?? "";
}

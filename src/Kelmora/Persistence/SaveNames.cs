using System.Globalization;

namespace Kelmora.Persistence;

/// <summary>What the player calls the saves whose keys are for the game.</summary>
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

    /// <summary>The day and the hour, as the player's clock had them.</summary>
    public static string Of(DateTime? time) => time?.ToLocalTime().ToString("ddd d MMM, HH:mm", CultureInfo.InvariantCulture) ?? "";
}

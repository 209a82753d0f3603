using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Missions;

// The counts in a saved game. Older versions read the rounded counts only; the exact ones follow behind them.
public partial class ChallengeSystem
{
    private const uint VersionWithSources = 3;
    private const uint VersionWithTime = 5;

    public void Serialize(JBScope scope)
    {
        var seconds = (long)Statistics.ActiveGameTime.TotalSeconds;
        if (scope.Version >= VersionWithTime)
            scope.SerializeExp2B(ref seconds);
        else
            seconds = 0;
        var kinds = SerializeKills(scope);
        if (scope.Version >= VersionWithSources)
        {
            scope.SerializeExp1B(ref Statistics.BloomerDmg);
            scope.SerializeExp2B(ref Statistics.PlayerZombieKillCount);
            scope.SerializeExp2B(ref Statistics.BaseZombieKillCount);
        }
        if (scope.IsWriting ? WriteTurrets(scope) : ReadTurrets(scope))
            SerializeExact(scope, kinds, ref seconds);
        if (!scope.IsReading)
            return;
        Statistics.ActiveGameTime = TimeSpan.FromSeconds(seconds);
        Statistics.TotalZombiesKilled = 0;
        foreach (var count in Statistics.ZombiesKilled)
            Statistics.TotalZombiesKilled += count;
        NotifyStatChange();
    }

    /// <summary>Writes or reads the counts of each kind of sleeper. Returns how many kinds the save has.</summary>
    private int SerializeKills(JBScope scope)
    {
        var kills = Statistics.ZombiesKilled;
        var count = kills.Length;
        scope.SerializeVariant(ref count);
        if (scope.IsReading)
        {
            Array.Clear(kills);
            if (count < 0 || count > scope.GetRemainingBinaryLength())
                throw new MalformedDocumentException($"There are not {count} kinds of sleepers.");
        }
        for (var i = 0; i < count; i++)
        {
            // Kinds that the game no longer has are read and dropped.
            var value = i < kills.Length ? kills[i] : 0;
            if (scope.Version >= VersionWithSources)
                scope.SerializeExp1B(ref value);
            else
                scope.SerializeVariant(ref value);
            if (i < kills.Length)
                kills[i] = value;
        }
        return count;
    }

    private bool WriteTurrets(JBScope scope)
    {
        foreach (var (type, data) in _turretStats)
        {
            if (!FileIdExt.IsValidId(type.FileId))
                continue;
            var id = type.FileId;
            scope.SerializeB128(ref id);
            SerializeTurret(scope, data);
        }
        var end = FileIdExt.InvalidId;
        scope.SerializeB128(ref end);
        return true;
    }

    /// <summary>Reads the records of turrets. True when they have an end mark, after which more may follow.</summary>
    private bool ReadTurrets(JBScope scope)
    {
        _turretStats.Clear();
        Statistics.MaxTurretGlobalLevel = 0;
        var id = "";
        while (scope.CanReadOrWrite() && scope.SerializeB128(ref id) && FileIdExt.IsValidId(id))
        {
            var data = new TurretData();
            SerializeTurret(scope, data);
            if (World?.Play?.TurretTypes?.FindByFileId(id) is not ETurret { Type: { } type })
                continue;
            _turretStats[type] = data;
            Statistics.MaxTurretGlobalLevel = Math.Max(Statistics.MaxTurretGlobalLevel, type.BaseLevel + data.MaxLevel);
        }
        return id == FileIdExt.InvalidId && scope.CanReadOrWrite();
    }

    private static void SerializeTurret(JBScope scope, TurretData data)
    {
        scope.SerializeVariant(ref data.MaxLevel);
        scope.SerializeExp2B(ref data.BuildCount);
        scope.SerializeExp1B(ref data.AdBuyCount);
        scope.SerializeExp2B(ref data.BuyCount);
    }

    /// <summary>
    /// Writes or reads exact counts. If only rounded ones were saved, a tier that was reached could be open again after loading.
    /// </summary>
    private void SerializeExact(JBScope scope, int kinds, ref long seconds)
    {
        var kills = Statistics.ZombiesKilled;
        for (var i = 0; i < kinds; i++)
        {
            var value = i < kills.Length ? kills[i] : 0;
            scope.SerializeVariant(ref value);
            if (i < kills.Length)
                kills[i] = value;
        }
        scope.SerializeVariant(ref Statistics.BloomerDmg);
        var byPlayer = (uint)Statistics.PlayerZombieKillCount;
        var byBases = (uint)Statistics.BaseZombieKillCount;
        var time = (ulong)seconds;
        scope.SerializeVariant(ref byPlayer);
        scope.SerializeVariant(ref byBases);
        scope.SerializeVariant(ref time);
        Statistics.PlayerZombieKillCount = (int)byPlayer;
        Statistics.BaseZombieKillCount = (int)byBases;
        seconds = (long)time;
    }
}

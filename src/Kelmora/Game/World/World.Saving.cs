using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora;

public sealed partial class World
{
    // The side lengths of the two maps that store what the player has seen. Older saves have only the first. The second
    // is fine enough for what was seen from a road.
    private static readonly int[] SightSides = [16, 64];

    /// <summary>
    /// Writes or reads the world's part of the save. When one part can't be read, the others still are. When one part
    /// can't be written, the whole save fails, so that an incomplete save never replaces a good one.
    /// </summary>
    public void Serialize(JBScope scope)
    {
        List<Exception>? failures = null;
        Part("Squad", child => Squad?.Serialize(child));
        Part("Bases", child => BaseSegmentSystem?.Serialize(child));
        Part("SEnts", child => BaseSegment.SerializeEntityList(SerializableEntities, child));
        Part("Stats", child => ChallengeSystem?.Serialize(child));
        Part("Missions", child => MissionSystemV2?.Serialize(child));
        Part("Progr", SerializeProgression);
        Part("LOS", SerializeSight);
        Part("ACol", SerializeActivatables);
        Part("Unlocked", child => Play?.PlayRegistry?.Serialize(child, Play.AllStructures));
        Part("Upgrades", child => UpgradeSystem?.Serialize(child));
        Part("Heroes", child => MPNPCSystem?.Serialize(child));
        Part("Packages", child => SceneObject.GetBelow<SatelliteManager>()?.Serialize(child));
        if (failures is not null && scope.IsWriting)
            throw new AggregateException("Parts of the world could not be saved.", failures);

        void Part(string name, Action<JBScope> serialize)
        {
            try
            {
                using var child = scope.CreateScope(name);
                serialize(child);
            }
            catch (Exception error)
            {
                Log.Exception(error);
                (failures ??= []).Add(error);
            }
        }
    }

    private void SerializeProgression(JBScope scope)
    {
        foreach (var progression in Progression)
        {
            if (!scope.CanReadOrWrite())
                return;
            var counter = progression.Counter;
            if (scope.SerializeVariant(ref counter))
                progression.SetCounter(Math.Max(0, counter), force: false);
        }
    }

    private void SerializeSight(JBScope scope)
    {
        Span<byte> all = stackalloc byte[SightSides[^1] * SightSides[^1] / 8];
        foreach (var side in SightSides)
        {
            var bits = all[..(side * side / 8)];
            // Without a map of what was seen, nothing is written, because zeros would mean that the player has seen
            // nothing.
            if (LOSManager is null || !scope.CanReadOrWrite(bits.Length))
                return;
            if (scope.IsWriting)
                LOSManager.Serialize(0, bits, side, side);
            foreach (ref var value in bits)
                scope.Serialize(ref value);
            if (scope.IsReading)
                LOSManager.Deserialize(0, bits, side, side);
        }
    }

    private void SerializeActivatables(JBScope scope)
    {
        foreach (var collection in Activatables)
        {
            var state = scope.IsWriting && collection.IsAlive() ? collection.GeneratePackedInt() : 0;
            if (!scope.CanReadOrWrite(sizeof(uint)))
                return;
            if (scope.TrySerialize(ref state) && collection.IsAlive())
                collection.RestorePackedInt(state);
        }
    }
}

/*
 * Places the sounds that belong to spots in the world and gives them to one PlaceSounds component:
 * hums, which loop, and calls, which come at intervals. Most have a test that is asked again while
 * the game runs, so they follow the time of day, the bases and the fog valve. The bases, the valve
 * and the missions must be in the world before BuildPlaceSounds runs, because it looks them up
 * once. Clips for the hums arrive later through FillSounds, which isn't awaited.
 */
using Kelmora.Bases;
using Kelmora.Content.Missions;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

// The sounds of places.
internal static partial class GameScene
{
    /// <summary>
    /// Night runs from Dusk over the end of the day to Dawn, so a time is tested against either
    /// limit, not between them.
    /// </summary>
    private const float Dusk = 275, Dawn = 85;

    /// <summary>
    /// The distance up to which the siren is heard. It is large, so that the player can find the siren by ear.
    /// </summary>
    private const float SirenRange = 300;

    private static void BuildPlaceSounds(World world)
    {
        var sounds = new SceneObject("Place sounds", world.SceneObject);
        var group = Assets.Find<AudioMixerGroup>(Loudness.Sound);
        var segments = new List<BaseSegment>();
        // Includes what is switched off, since bases and other things may be inactive while the
        // world is built.
        world.SceneObject.GetBelow(segments, includeOff: true);
        // Find gives null for an unknown id, and the tests below use the result later. A changed
        // file id would therefore show up when a sound is tested, not here.
        var shore = segments.Find(static segment => segment.FileId == "shore")!;
        var quarry = segments.Find(static segment => segment.FileId == "quarry")!;
        var things = new List<ActivatableEntity>();
        world.SceneObject.GetBelow(things, includeOff: true);
        var valve = things.Find(static thing => thing.FileId == "fog-bank-Valve")!;
        // A time of 300 or 40 is night, and 180 is day. Exactly 275 and 85 still count as day.
        Func<bool> isNight = () => world.TimeOfDay!.Time is > Dusk or < Dawn, isDay = () => !isNight();

        var hums = new List<PlaceSounds.Hum>();
        // The same sources as in hums, with the names of their sounds, for FillSounds to give them
        // clips.
        var beds = new List<(AudioSource, string)>();
        foreach (var segment in segments)
            Hum("lamps", segment.Transform.Position.XZ(), 70, () => segment.IsActivated);
        Hum("wind", new(54, 46), 110, static () => true);
        Hum("wind", new(300, 100), 110, static () => true);
        Hum("bees", new(118, 132), 70, isDay);
        Hum("crickets", new(56, 50), 110, isNight);
        Hum("crickets", new(200, 176), 110, isNight);
        // The reverse of the lamps: the drill is heard until the quarry is activated.
        Hum("drill", new(172, 108), 140, () => !quarry.IsActivated);

        var caller = new SceneObject("Caller", sounds);
        // The hums must all be made by now, because the list is copied here. In a call, the two
        // numbers after the place are the shortest and longest pause. Calls without a test depend
        // on no state, and the siren alone among those made with Call gets its own range.
        sounds.Add(new PlaceSounds
        {
            Caller = (AudioSource)caller.Add(new AudioSource { Output = group, SpatialBlend = 1, NearDistance = 40 }),
            Hums = [.. hums],
            Calls =
            [
                Call("gull", 141, 244, 8, 25, isDay), Call("gull", 184, 243, 8, 25, isDay), Call("gull", 258, 240, 10, 30, isDay),
                Call("sails", 56, 46, 5, 6),
                Call("far bell", 66, 60, 30, 90, () => shore.IsActivated),
                .. segments.ConvertAll(segment => Call("kettle", segment.Transform.Position.X, segment.Transform.Position.Z, 40, 90, () => HasTea(segment))),
                Call("hinge", 82, 194, 10, 30), Call("hinge", 338, 166, 10, 30),
                Call("drip", 262, 70, 3, 9), Call("drip", 178, 100, 3, 9), Call("drip", 328, 220, 3, 9),
                Call("owl", 262, 70, 20, 60, isNight), Call("owl", 232, 46, 20, 60, isNight), Call("owl", 178, 226, 30, 80, isNight),
                Call("branch", 262, 70, 40, 90), Call("branch", 114, 76, 40, 90),
                Call("hens", 345, 174, 6, 20, isDay),
                .. Array.ConvertAll(FindMissionCalls(world), static call =>
                    new PlaceSounds.Call(SoundTable.Find(call.Sound), call.Transform.Position, call.Shortest, call.Longest, call.Far, () => call.IsHeard,
                        call.Transform)),
                Call("fog siren", 334, 224, 18, 20, () => !valve.IsActivated) with { Far = SirenRange },
            ],
        });
        // Runs on while the scene is built. The order of beds decides where each clip begins: the
        // first at 0.618 of its length, the second at 0.236.
        FillSounds(beds).Forget();

        // Looks through the structures at each call, so the kettle follows a building that is
        // added or loses power. A base with no structures has no tea.
        static bool HasTea(BaseSegment segment)
        {
            foreach (var structure in segment.Structures)
                if (structure is EBuildingMedCentre { IsPowered: true })
                    return true;
            return false;
        }

        // Makes a looping source on the land, silent and without a clip. It goes into both lists:
        // PlaceSounds needs it with its test, and FillSounds with its name.
        void Hum(string name, Vector2 place, float far, Func<bool> isHeard)
        {
            var thing = new SceneObject(name, sounds);
            thing.Transform.Position = world.GetLandAt(place);
            var source =
                (AudioSource)thing.Add(new AudioSource { Output = group, Loop = true, SpatialBlend = 1, NearDistance = 25, FarDistance = far, Volume = 0 });
            hums.Add(new(source, isHeard));
            beds.Add((source, name));
        }

        // Takes the map's x and z and finds the height itself. Without a test, null is passed on.
        PlaceSounds.Call Call(string name, float x, float z, float shortest, float longest, Func<bool>? isHeard = null) =>
            new(SoundTable.Find(name), world.GetLandAt(new(x, z)), shortest, longest, IsHeard: isHeard);

        // Finds the calls that missions have placed, even those switched off, since their own
        // IsHeard is asked later.
        static MissionCall[] FindMissionCalls(World world)
        {
            var calls = new List<MissionCall>();
            world.GetBelow(calls, includeOff: true);
            return [.. calls];
        }
    }
}

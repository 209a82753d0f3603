/*
 * Builds three crossings and the levers that work two of them. The barrier and the gangway are
 * bridges that move their parts between two positions, and AddLever makes each of them the target
 * of a lever, so the bridge has to exist first. The yard gate has no lever: it has a trigger
 * volume, and an animation clip turns its wings. The barrier and the gate each keep their obstacle
 * for walkers on a joint of its own, tied to the closed state.
 */
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

// Things that open a way: a gate that opens by itself, a barrier, and the gangway of the wreck.
internal static partial class GameScene
{
    /// <summary>
    /// Serves both as the distance of a hinge from the middle of the gate and as the width by which
    /// the boards are set in.
    /// </summary>
    private const float WingWidth = 1.85f;

    /// <summary>
    /// Measured in the axes of the pitched joint. The planks move from here to the joint's origin,
    /// and so follow its slope.
    /// </summary>
    private static readonly Vector3 OnDeck = new(0, 0.3f, 5.8f);

    private static void BuildCrossings(LandFinds finds)
    {
        BuildYardGate(finds);

        var barrier =
            finds.Add("Barrier", new(222, 172),
                new EActivatableBridge { SoundActivation = SoundTable.Find("gate"), ActivationCurve = Curve.Ease(0, 0, 1.5f, 1) }, 10);
        // The obstacle is kept apart from the posts and bars, which have to remain when the way is
        // open.
        var wait = barrier.SceneObject.Joint("Closed", default);
        wait.Add(new NavObstacle { Centre = new(0, 1, 0), Size = new(7.4f, 2, 0.6f) });
        barrier.WhenDeactivated = wait;
        barrier.SceneObject.Part("Posts", Defences.BarrierPosts());
        barrier.Targets = new EActivatableBridge.TransformTarget[2];
        for (var i = 0; i < 2; i++)
        {
            // Gives -1 and 1. The bars start at -1.85 and 1.85 and slide out to -5.2 and 5.2. A
            // target names the open position first, then the closed one.
            var side = i * 2 - 1;
            var bar = barrier.SceneObject.Part("Bar", Defences.BarrierBar(), new(side * 1.85f, 0, 0), yaw: i * 180);
            barrier.Targets[i] = new(bar.Transform, new(side * 5.2f, 0, 0), new(side * 1.85f, 0, 0));
        }
        AddLever(finds, "Barrier lever", new(217, 168.6f), barrier);
        finds.Collect("barriers", barrier);

        var gangway = finds.Keep("ship-Gangway", finds.Add("Gangway", new(183.6f, 242.8f), new EActivatableBridge
        {
            SoundActivation = SoundTable.Find("gate"), ActivationCurve = Curve.Ease(0, 0, 2.5f, 1),
        }, 20));
        // The gangway waits on the deck, and slides down to the sand.
        var slope = gangway.SceneObject.Joint("Slope", default, pitch: -25);
        var planks = slope.Part("Planks", Defences.Gangway(), OnDeck);
        gangway.Targets = [new(planks.Transform, default, OnDeck)];
        AddLever(finds, "GangwayLever", new(180.5f, 241), gangway).Refusal =
            "This lever lowers the gangway of the wreck, once her winch turns. The mission \"Aground\" sees to that.";
    }

    /// <summary>Builds a gate that opens when people come near.</summary>
    private static void BuildYardGate(LandFinds finds)
    {
        // The posts are a separate object from the gate, so both places have to be changed
        // together.
        var place = finds.Place("Yard gate", new(150, 190));
        place.Part("Posts", Defences.GatePosts());
        var gate = finds.Keep("yard-YardGate", finds.Add("YardGate", new(150, 190), new EActivatableAnimated { Sound_Activate = SoundTable.Find("gate") }));
        var body = gate.SceneObject;
        // The joint stands at the outer edge and the boards hang half a width inwards, so a wing
        // turns about its post and not about its middle. The clip below finds the joints by the
        // names Wing0 and Wing1.
        for (var i = 0; i < 2; i++)
            body.Joint($"Wing{i}", new(i == 0 ? -WingWidth : WingWidth, 0, 0))
                .Part("Boards", Defences.GateWing(), new(i == 0 ? WingWidth / 2 : -WingWidth / 2, 0, 0));
        // The wings turn by opposite angles, up to 105 degrees. Swing makes them start and stop
        // gently: a quarter of the way through it gives about 0.16, which is 16 degrees and not
        // 26.
        gate.OpenAnimation = new AnimationClip("Open", 1.4f).Turn("Wing0", share => new(0, -105 * Swing(share), 0))
            .Turn("Wing1", share => new(0, 105 * Swing(share), 0));
        var closed = body.Joint("Closed", default);
        closed.Add(new NavObstacle { Centre = new(0, 1, 0), Size = new(3.8f, 2, 0.6f), StopsZombies = true });
        gate.ObjectStates = [new(EActivatableAnimated.States.Unactivated, closed)];
        body.Add(new BoxCollider { Centre = new(0, 1, 0), Size = new(3.8f, 2, 0.6f) });
        // Reaches 3.5 before and behind the gate, farther than a wing is wide.
        body.Add(new TriggerVolume { Centre = new(0, 0, 0), Size = new(7, 8, 7) });

        static float Swing(float share) => share * share * (3 - 2 * share);
    }

    /// <summary>
    /// Returns the lever so that the caller can add to it, as the gangway does with its Refusal.
    /// </summary>
    private static EInteractToActivate AddLever(LandFinds finds, string name, Vector2 place, ActivatableEntity target)
    {
        var lever = finds.Add(name, place, new EInteractToActivate { Target = target, Sound_Interact = SoundTable.Find("lever") }, 170);
        lever.SceneObject.Part("Box", Defences.LeverBox());
        // The handle falls when the lever was used.
        lever.InteractPivot = lever.SceneObject.Part("Handle", Defences.LeverHandle()).Transform;
        lever.SceneObject.Add(new BoxCollider { Centre = new(0, 0.8f, 0), Size = new(1.1f, 1.6f, 1.1f) });
        return lever;
    }
}

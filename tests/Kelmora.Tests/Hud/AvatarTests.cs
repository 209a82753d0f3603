using Kelmora.Hud;
using Kelmora.Rendering;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Hud;

/// <summary>The face of a speaker is seen.</summary>
public sealed class AvatarTests
{
    [Fact]
    public void Every_speaker_keeps_a_face_of_his_own()
    {
        using var game = new AuthoredGame();
        game.Start();
        // The missions are stopped, so that none of their people speaks.
        AuthoredGame.Play.World!.MissionSystemV2!.BeginUnload();
        AuthoredGame.Play.World.MissionSystemV2.SceneObject.Active = false;
        var panel = UIPlay.Instance!.DialogueUI!.ResolveObject()!;
        var template = panel.DefaultNPCTemplate!;
        // A soldier of the squad has a face as other people do.
        EUnit[] people = [AuthoredGame.Play.Soldiers[1], All<EAINPC>().First()];
        var first = template.Require(people[0])!;
        Assert.NotSame(first, template.Require(people[1]));
        Assert.Same(first, template.Require(people[0]));
        Assert.Same(first, first.Require(people[0]));

        panel.BeginDialogue(new(first, "A", "Hm?"));
        game.RunUntil(() => first.SceneObject.IsLive && first.AvatarUI!.Target!.Picture is not null, atMost: 20);
        Assert.Empty(game.Log.Errors);

        // A speaker's next line begins with his face at rest, because he might look elsewhere.
        var face = All<PreviewRenderer>().Single(face => face.IsRequired);
        game.Run(2);
        face.RegisterRequired(false);
        face.RegisterRequired(true);
        Assert.Equal(0, face.Animator!.GetCurrentState(0).NormalizedTime);
        face.Animator.Evaluate(0);
        var head = face.Animator.Transform.Find("Hips/Chest/Head")!;
        Assert.Equal(0, Vector3.Dot(head.Forward, face.Animator.Transform.Right), 0.01f);

        static IEnumerable<T> All<T>() where T : Component => Scenes.Loaded.SelectMany(scene => scene.Roots).SelectMany(root =>
        {
            var found = new List<T>();
            root.GetBelow(found, includeOff: true);
            return found;
        });
    }
}

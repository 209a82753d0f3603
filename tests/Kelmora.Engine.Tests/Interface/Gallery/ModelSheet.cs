/*
 * Shows models inside the interface in two ways. A portrait is drawn by a rig of its own into a
 * texture, which Shows passes on to an image while the sheet is enabled. The procession is drawn
 * by UIZombies from a baked mesh and its animation.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Rendering;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Portraits of speakers, and a procession of sleepers.</summary>
internal static class ModelSheet
{
    public static void Build(SceneObject page)
    {
        var sheet = Sheet.On(page);
        // Each maker is called once, and the name of the figure it returns becomes the heading of
        // the panel.
        foreach (var make in (Func<SceneObject>[])[People.Engineer, People.Keeper, People.Medic])
            AddPortrait(sheet, make());
        AddProcession(sheet.Add("A procession, in a picture"));
    }

    private static void AddPortrait(Sheet sheet, SceneObject figure)
    {
        var body = sheet.Add(figure.Name);
        var picture = body.AddRect<RawImage>("Picture").At(Corner.C, 0, 0, 256, 256);
        var rig = PortraitRig.Make();
        // The person joins no scene here; Shows hands it to the rig when the sheet is enabled.
        var person = new SceneObject("Person").Add<EAINPC>();
        person.Model = UnitFigure.Fit(person.SceneObject, figure);
        picture.SceneObject.Add(new Shows { Image = picture, Rig = rig, Person = person });
    }

    private static void AddProcession(SceneObject body)
    {
        var sleeper = SleeperTemplates.Make("Walker", new ZombieType { Name = "Walker" });
        var picture = body.AddRect<RawImage>("Picture").At(Corner.C, 0, 0, 794, 240);
        // Scales the picture of 794 by 240 down to about 556 by 168.
        picture.Transform.LocalScale = new(0.7f);
        var zombies = picture.SceneObject.AddRect("Procession").Fill(80, 30, 80, 170);
        // The sleepers walk towards the player.
        zombies.Transform.LocalRotation = Turn.Euler(0, 180, 0);
        var material = new Material("Procession");
        // The mesh is taken from the same bundle as the animation, which must hold at least one
        // baked mesh.
        zombies.Add(new UIZombies
        {
            AnimationBundle = sleeper.AnimationBundle, ZombieMesh = sleeper.AnimationBundle!.BakedMeshes[0], ZombieMaterial = material, RawImage = picture,
        });
    }

    private sealed class Shows : Component
    {
        public required RawImage Image;
        public required PreviewRenderer Rig;
        public required ENPCBase Person;

        /// <summary>
        /// The rig can join the scene only now, because the page is built before its canvas belongs
        /// to one.
        /// </summary>
        protected override void OnEnable()
        {
            SceneObject.Scene!.Add(Rig.SceneObject);
            Rig.RegisterRequired(true);
            Rig.Begin(Person);
        }

        /// <summary>
        /// Read again in every frame, so that a texture replaced by the rig still reaches the
        /// image.
        /// </summary>
        protected override void OnFrame() => Image.Picture = Rig.PreviewTexture;
        /// <summary>
        /// Takes back the request made in OnEnable, so a hidden sheet no longer asks for its
        /// portrait.
        /// </summary>
        protected override void OnDisable() => Rig.RegisterRequired(false);
    }
}

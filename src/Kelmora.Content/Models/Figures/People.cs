/*
 * Builds the figures of the player's side. Each method gives a FigureMaker a body in an Outfit,
 * adds shapes from Headwear and Gear, and calls Build with a name and an animator controller.
 * MovesOf makes each controller once and keeps it by name, so figures of one kind share their
 * clips. Hero, Soldier and Scout can carry a rifle and pass through Dreaming, which hangs sleeping
 * letters over them after the build; the others have neither.
 */
using Kelmora.Engine.Animation;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>The player's side, as templates with a skeleton and an animator: warm skin, open eyes, something blue.</summary>
public static class People
{
    private const float HeroScale = 1.2f;

    /// <summary>
    /// Shared by Hero and HeroWith, so the gesture stays the same with each weapon. PeopleMoves
    /// blends it in from 6.5 to 9.3 seconds of a loop of 12.
    /// </summary>
    private static readonly BodyPose HerosHabit = Poses.Idle with { Lean = 0, Sway = -6, Arms = (34, 4), Elbows = (96, 16), Out = (18, 8), Look = -22 };

    /// <summary>
    /// Soldier picks with seed &amp; 3, so seed 5 gets the second skin and a negative seed stays in
    /// range too. That needs at least four entries, and a fifth would not be reached by it.
    /// </summary>
    private static readonly Color[] Skins = [Color.Hex(0xE0B493), Color.Hex(0xC99874), Color.Hex(0x8D5F44), Color.Hex(0x6E4A36)];

    // Many figures share the same clips.
    private static readonly Dictionary<string, AnimatorController> Moves = [];

    /// <param name="isArmed">False leaves the rifle away, for figures that get their weapon separately.</param>
    public static SceneObject Hero(bool isArmed = true)
    {
        // Without the rifle, the hero still gets clips with Poses.Aim, so a weapon that is added
        // separately finds the arms in place.
        var hero = new FigureMaker(101)
            .Body(new(Skins[0], Palette.Squad, Palette.Squad * 0.9f, Paint.Navy, Outfit.Boot))
            .Cap(Paint.Navy).Scarf(Paint.White).Lantern().Armed(isArmed)
            .Build("Hero", MovesOf("Hero", HerosHabit, Poses.Aim), HeroScale).Dreaming();
        // The lantern in Gear is only a shape, so the light is an object of its own. As a child of
        // the chest it follows the body; the path has to match the names in the skeleton.
        var light = new SceneObject("Lantern", hero.Transform.Find("Hips/Chest")!.SceneObject);
        light.Transform.LocalPosition = Gear.LanternPlace;
        light.Add<Lamp>().Reach = 15;
        return hero;
    }

    /// <param name="seed">Changes the skin and the details, so that soldiers differ from each other.</param>
    public static SceneObject Soldier(int seed = 0, bool isArmed = true) => new FigureMaker(110 + seed)
        .Body(new(Skins[seed & 3], Palette.Squad, Palette.BaseMetal, Palette.BaseMetal * 0.75f, Outfit.Boot))
        .Helmet().Pack().Armed(isArmed)
        .Build("Soldier", MovesOf("Soldier", Poses.Idle with { Nod = 12, Look = 18, Arms = (132, 4), Elbows = (118, 16), Out = (6, 8) }, Poses.Aim)).Dreaming();

    /// <summary>
    /// As with the hero and the soldier, the habit raises just the left arm, because the right one
    /// may hold the rifle.
    /// </summary>
    public static SceneObject Scout(bool isArmed = true) => new FigureMaker(120)
        .Body(new(Skins[1], Color.Hex(0x7C8A5A), Color.Hex(0x7C8A5A) * 0.9f, Color.Hex(0x8A6F4E), Outfit.Boot))
        .WideHat().Scarf(Palette.Squad).FieldGlasses().Armed(isArmed)
        .Build("Scout", MovesOf("Scout", Poses.Idle with { Lean = 6, Nod = -6, Look = 24, Arms = (118, 4), Elbows = (74, 16), Out = (-18, 8) }, Poses.Aim))
        .Dreaming();

    public static SceneObject Engineer()
    {
        var figure = new FigureMaker(130).Body(new(Skins[0], Color.Hex(0xD08A2E), Paint.Cream, Color.Hex(0xD08A2E), Outfit.Boot));
        figure.On(Bone.Chest).With(Palette.Squad).Box(new Vector3(0, 0.04f, 0), new Vector3(0.6f, 0.1f, 0.4f));
        // The habit is one still pose, taken three quarters through the work cycle. No aim is
        // given, as the wrench is a tool.
        return figure.Cap(Paint.Red).Goggles().Wrench()
            .Build("Engineer", MovesOf("Engineer", Cycles.Work(0.75f)));
    }

    public static SceneObject Medic()
    {
        var figure = new FigureMaker(140).Body(new(Skins[2], Paint.White, Paint.White * 0.96f, Paint.Teal, Outfit.Boot));
        // The band is wrapped around the left upper arm, while the habit lifts the right one,
        // which is free here.
        figure.On(Bone.LeftArm).With(Palette.Squad).Box(new Vector3(0, -0.14f, 0), new Vector3(0.19f, 0.1f, 0.19f));
        return figure.Knot(Color.Hex(0x3A302A)).MedicBag()
            .Build("Medic", MovesOf("Medic", Poses.Idle with { Lean = -4, Nod = -10, Arms = (4, 52), Elbows = (16, 112), Out = (8, -16) }));
    }

    public static SceneObject Keeper()
    {
        var figure = new FigureMaker(150).Body(new(Skins[0], Paint.Navy, Paint.Navy, Paint.Navy * 0.8f, Outfit.Boot) { Hair = Paint.White });
        // The skirt of the coat hangs on the hips, so it doesn't bend with the chest. It starts at
        // the hem and narrows upwards from 0.36 to 0.3.
        figure.On(Bone.Hips).With(Paint.Navy * 0.95f).Column(new Vector3(0, -0.34f, 0), 6, 0.36f, 0.3f, 0.36f);
        figure.On(Bone.Chest).With(Paint.Gold).Box(new Vector3(0, 0.3f, 0.19f), new Vector3(0.07f, 0.52f, 0.04f));
        // With a radius of 0.31, this band lies outside the navy part of the cap, which has 0.27.
        figure.On(Bone.Head).With(Palette.Squad).Column(new Vector3(0, 0.43f, 0), 8, 0.31f, 0.31f, 0.05f);
        return figure.CaptainsCap().HandLamp()
            .Build("Keeper", MovesOf("Keeper", Poses.Idle with { Nod = 22, Arms = (44, 4), Elbows = (82, 16), Out = (-22, 8) }));
    }

    /// <summary>
    /// The stoop belongs to the habit, so it comes and goes with it while he stands about.
    /// </summary>
    public static SceneObject Pedlar() => new FigureMaker(160)
        .Body(new(Skins[3], Color.Hex(0x8E5F3C), Paint.Cream, Color.Hex(0x8E5F3C) * 0.75f, Outfit.Boot))
        .PointedCap(Paint.Red).PedlarsPack()
        .Build("Pedlar",
            MovesOf("Pedlar",
                Poses.Idle with { Lean = 14, Sinks = 0.05f, Arms = (40, 40), Elbows = (110, 110), Out = (14, 14), Knees = (14, 14), Legs = (10, 4) }));

    /// <summary>Adds the letters that float over a person who is worn out and sleeps.</summary>
    private static SceneObject Dreaming(this SceneObject figure)
    {
        // The name links three things: this joint, the item added below, and the listener on the
        // "Dead" state in PeopleMoves. The letters start inactive and wait for that state.
        var dreams = figure.Joint(PeopleMoves.Dreams, new(0, 1.5f, -0.3f));
        dreams.Active = false;
        for (var i = 0; i < 3; i++)
        {
            var letter = new ModelMaker(i) { Variation = 0 }.With(Paint.White, glows: true)
                .Box(new(0, 0.12f, 0), new(0.24f, 0.05f, 0.05f)).Box(new(0, -0.12f, 0), new(0.24f, 0.05f, 0.05f));
            // The slanted bar comes last, because At also turns whatever is drawn after it.
            letter.At(default, roll: 45).Box(default, new(0.28f, 0.05f, 0.05f));
            // The letters climb to the right and grow: x is 0.3, 0.5 and 0.7, y is 0, 0.36 and
            // 0.72, and the scale is 0.7, 1.05 and 1.4.
            var part = dreams.Part("Z", letter, new(0.3f + i * 0.2f, i * 0.36f, 0));
            part.Transform.LocalScale = new(0.7f + i * 0.35f);
        }
        // With a speed of 0 the letters don't spin; they only bob and face the view.
        dreams.Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = 0, Actions = SpinOnAxis.OtherActions.Bob | SpinOnAxis.OtherActions.FaceView });
        figure.Add(new AnimatorStateEnable { Items = [new(PeopleMoves.Dreams, dreams)] });
        return figure;
    }

    /// <summary>
    /// Returns the figure in both cases, so that the chain of calls goes on.
    /// </summary>
    private static FigureMaker Armed(this FigureMaker figure, bool isArmed) => isArmed ? figure.Rifle() : figure;

    /// <summary>The movements of the hero with a weapon that is held in its own way.</summary>
    internal static AnimatorController HeroWith(string weapon, BodyPose aim) => MovesOf($"Hero, {weapon}", HerosHabit, aim);

    /// <summary>
    /// Only the first call for a name uses habit and aim; later ones get the stored controller,
    /// whatever they pass. A different pose therefore needs a different name, which is why HeroWith
    /// puts the weapon into it.
    /// </summary>
    private static AnimatorController MovesOf(string name, BodyPose habit, BodyPose? aim = null)
    {
        if (!Moves.TryGetValue(name, out var moves))
            Moves.Add(name, moves = PeopleMoves.Make(name, habit, aim));
        return moves;
    }
}

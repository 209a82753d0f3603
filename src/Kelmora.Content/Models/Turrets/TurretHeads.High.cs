/*
 * Builds the heads of the slingshot, the arc lamp and the thresher out of named parts. What goes
 * below tilt follows the aim up and down, while the slingshot's stones hang on head and stay
 * level. Pieces that move by themselves, such as the band and the reel, get a joint at their
 * pivot, and their shapes are given relative to it. A maker keeps its colour and placement until
 * the next With or At, so the order of these calls matters.
 */
namespace Kelmora.Content.Models;

internal static partial class TurretHeads
{
    /// <summary>A wide Y with a stone behind.</summary>
    public static void Slingshot(SceneObject tilt)
    {
        Vector3 pouchAt = new(0, 0.25f, -1.2f);
        var fork = Start(170);
        var pouch = Start(171);
        fork.With(Paint.Wood).Column(new(0, -1.1f, 0), 6, 0.34f, 0.28f, 1);
        for (var side = -1; side <= 1; side += 2)
        {
            Vector3 tip = new(side * 1.1f, 0.9f, 0.55f);
            fork.With(Paint.Wood * 1.06f).Rod(new(0, -0.25f, 0), tip, 6, 0.26f, 0.18f);
            fork.With(Paint.Red).Rod(tip, tip + new Vector3(side * 0.2f, 0.2f, 0.1f), 6, 0.26f, 0.26f);
            // The pouch is built around the Band joint, so the fork's tip has to be brought into
            // that space: (1.1, 0.9, 0.55) less pouchAt is (1.1, 0.65, 1.75). Without this the
            // bands would miss the fork.
            pouch.With(Paint.Rubber).Rod(default, tip - pouchAt, 4, 0.07f, 0.07f);
        }
        fork.Lantern(new(0, 0.12f, 0.3f), 0.2f);
        tilt.Part("Fork", fork);
        pouch.With(Paint.DarkWood).Box(default, new(0.6f, 0.34f, 0.2f));
        pouch.With(Color.Hex(0xB9BAB4)).Ball(new(0, 0.08f, 0.2f), new(0.36f), 0, 0.15f);
        tilt.Joint("Band", pouchAt).Part("Pouch", pouch);
    }

    /// <summary>The stones for the next shots, which lie on the foot.</summary>
    public static void SlingshotStones(SceneObject head)
    {
        var stones = Start(172);
        // The middle stone lies 0.2 higher than its neighbours, and the tints run from 0.9 over
        // 0.97 to 1.04.
        for (var i = 0; i < 3; i++)
            stones.With(Color.Hex(0xB9BAB4) * (0.9f + i * 0.07f)).Ball(new(-0.55f + i * 0.24f, 1.1f + i % 2 * 0.2f, -0.32f - i * 0.16f), new(0.24f), 0, 0.18f);
        head.Part("Stones", stones);
    }

    /// <summary>A ball of ice between three claws.</summary>
    public static void ArcLamp(SceneObject tilt)
    {
        var rings = Start(180);
        // Each ring starts where the last one ends, at -1.9, -1.54 and -1.18, and is 0.14
        // narrower, which makes a stepped cone.
        for (var i = 0; i < 3; i++)
            rings.With(i % 2 == 0 ? Paint.Cream : Paint.Copper).Column(new(0, -1.9f + i * 0.36f, 0), 9, 0.82f - i * 0.14f, 0.74f - i * 0.14f, 0.36f);
        rings.Lantern(new(0, -1.5f, 0.72f));
        tilt.Part("Rings", rings);
        var claws = Start(181);
        for (var claw = 0; claw < 3; claw++)
        {
            // The offset and the shape take the same yaw, so that the claw leans straight out.
            // From height -1 and distance 0.4, a length of 1.1 at 26 degrees ends near height
            // -0.01 and distance 0.88, where the upper piece begins and bends back inwards. A
            // change to this pitch or length must move that start, too.
            claws.At(Turn.Euler(0, claw * 120 + 60, 0).Rotate(new(0, -1, 0.4f)), yaw: claw * 120 + 60, pitch: 26);
            claws.With(Paint.Iron).Column(default, 5, 0.12f, 0.1f, 1.1f);
            claws.At(Turn.Euler(0, claw * 120 + 60, 0).Rotate(new(0, -0.02f, 0.9f)), yaw: claw * 120 + 60, pitch: -18);
            claws.With(Paint.Iron * 1.1f).Column(default, 5, 0.1f, 0.07f, 0.6f);
            // This still uses the upper piece's placement, so 0.62 along it is just past its end
            // at 0.6.
            claws.With(Paint.Red).Ball(new(0, 0.62f, 0), new(0.16f));
        }
        tilt.Part("Claws", claws);
        tilt.Part("Ball", Start(182).With(Paint.Ice, glows: true).Ball(default, new(0.5f), 1));
    }

    /// <summary>A wide reel with yellow wheels.</summary>
    public static void Thresher(SceneObject tilt)
    {
        var body = Start(190);
        body.With(Paint.Red).Box(new(0, 0.1f, -0.55f), new(1.7f, 1, 1.3f), 0.12f, 0.94f);
        body.With(Paint.Iron).Column(new(-0.55f, 0.55f, -0.75f), 6, 0.16f, 0.2f, 0.75f);
        body.Lantern(new(0.35f, 0.72f, -0.45f), 0.2f);
        tilt.Part("Body", body);
        var barrels = Start(191);
        for (var i = -1; i <= 1; i++)
            barrels.With(Paint.Rubber).Lie(new(i * 0.55f, -0.2f, 0.9f), 6, 0.13f, 0.13f, 1.1f);
        tilt.Part("Barrels", barrels);
        var reel = Start(192);
        for (var side = -1; side <= 1; side += 2)
            reel.With(Paint.Yellow).Bar(new(side * 1.25f, 0, 0), 9, 0.82f, 0.14f);
        for (var bar = 0; bar < 6; bar++)
        {
            // Six bars stand 60 degrees apart at radius 0.7, inside the wheels' 0.82. Their length
            // of 2.5 reaches the middle of both wheels, at x -1.25 and 1.25.
            var place = Turn.Euler(bar * 60, 0, 0).Rotate(new(0, 0, 0.7f));
            reel.With(bar % 2 == 0 ? Paint.White : Paint.Cream * 0.95f).Box(place, new(2.5f, 0.14f, 0.14f));
        }
        // The wheels and bars are centred on the joint, so a turn about x rolls the reel in place.
        tilt.Joint("Axle", new(0, 0.15f, 0.75f)).Part("Reel", reel);
    }
}

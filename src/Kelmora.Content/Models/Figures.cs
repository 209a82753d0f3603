/*
 * Models a soldier and a zombie as single meshes of boxes and balls, with the stance built into
 * the shapes. Each public method starts a ModelMaker, lets Body add legs, arms, torso and head,
 * and then builds the mesh; the soldier gets more solids in between. The reach passed to Body sets
 * the stance.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>People and what became of them: heads and hands a little large, to be read from high above.</summary>
public static class Figures
{
    private static readonly Color Skin = Color.Hex(0xC99874);
    private static readonly Color Boots = Color.Hex(0x35312E);

    public static Mesh Soldier(Color accent)
    {
        var maker = new ModelMaker(20) { Variation = 0.04f };
        Body(maker, Palette.BaseMetal, Boots, Skin, 0);
        maker.With(accent).Box(new Vector3(0, 1.12f, 0.02f), new Vector3(0.56f, 0.42f, 0.36f), 0.08f);
        maker.With(accent).Ball(new Vector3(0, 1.78f, -0.02f), new Vector3(0.27f, 0.2f, 0.28f), 1);
        maker.With(Boots).Box(new Vector3(0.1f, 1.02f, 0.42f), new Vector3(0.1f, 0.14f, 0.95f), 0.03f);
        return maker.Build("Soldier");
    }

    public static Mesh Zombie(int seed)
    {
        var maker = new ModelMaker(seed) { Variation = 0.08f };
        // Even seeds wear brown and odd ones grey. A reach of 55 also puts one foot 0.22 before
        // the other and the head 0.11 forward.
        Body(maker, seed % 2 == 0 ? Palette.BrownRags : Palette.GreyRags, Palette.BrownRags * 0.7f, Palette.ZombieSkin, 55);
        return maker.Build("Zombie");
    }

    /// <param name="reach">How far the arms are raised in front, in degrees from hanging half forward.</param>
    private static void Body(ModelMaker maker, Color clothes, Color legs, Color skin, float reach)
    {
        for (var side = -1; side <= 1; side += 2)
        {
            maker.With(legs).Box(new Vector3(side * 0.14f, 0.4f, side * reach * 0.002f), new Vector3(0.2f, 0.8f, 0.24f), 0.04f);
            // The arm is built upwards from the shoulder and tipped over by the pitch: 125 for the
            // soldier, 70 for the zombie.
            maker.At(new Vector3(side * 0.33f, 1.3f, 0), pitch: 125 - reach, yaw: side * -8);
            maker.With(clothes).Box(new Vector3(0, 0.24f, 0), new Vector3(0.16f, 0.5f, 0.16f), 0.03f);
            maker.With(skin).Ball(new Vector3(0, 0.6f, 0), new Vector3(0.13f, 0.16f, 0.13f));
            // Without this reset the next leg, and then the torso and head, would be placed from
            // the shoulder.
            maker.At(default);
        }
        maker.With(clothes).Box(new Vector3(0, 1.08f, 0), new Vector3(0.52f, 0.62f, 0.32f), 0.08f, 1.12f);
        maker.With(skin).Ball(new Vector3(0, 1.68f, reach * 0.002f), new Vector3(0.24f, 0.27f, 0.25f), 1, 0.03f);
    }
}

using System.IO;
using Kelmora.Content.Models;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Tests.Content;

public sealed class FigureTests : TestWorld
{
    // While a foot stands, the ground passes under it as fast as the figure goes.
    [Theory]
    [InlineData("Soldier", 0.8f)]
    [InlineData("Soldier", 1.6f)]
    [InlineData("Hero", 3)]
    [InlineData("Walker", 0.6f)]
    [InlineData("Walker", 1.6f)]
    [InlineData("Brute", 0.6f)]
    [InlineData("Gardener", 1.2f)]
    public void Feet_do_not_slide(string who, float speed)
    {
        const float step = 0.01f;
        var figure = Template.Instantiate(who switch
        {
            "Soldier" => People.Soldier(),
            "Hero" => People.Hero(),
            "Gardener" => Bosses.Gardener(),
            "Brute" => Sleepers.Brute(1),
            _ => Sleepers.Walker(1),
        });
        var animator = figure.Get<Animator>()!;
        Step(frameTime: 0.1);
        for (var i = 0; i < 4; i++)
            UnitWalker.Animate(animator, new(0, speed));
        Transform[] shins = [figure.Transform.Find("Hips/LeftLeg/LeftKnee")!, figure.Transform.Find("Hips/RightLeg/RightKnee")!];
        var way = 0f;
        animator.Evaluate(0);
        for (var i = 0; i < 400; i++)
        {
            var standing = shins[animator.GetCurrentState(0).NormalizedTime % 1 is > 0.25f and < 0.75f ? 0 : 1];
            var before = Foot(standing);
            animator.Evaluate(step);
            way += before.Z - Foot(standing).Z;
        }
        Assert.InRange(way / (speed * step * 400), 0.9f, 1.1f);

        static Vector3 Foot(Transform shin) => shin.PointToWorld(new(0, -0.44f, 0.03f));
    }

    /// <summary>The weapon goes neither through the ground nor before the face of its owner.</summary>
    [Theory]
    [InlineData("Idle", 0)]
    [InlineData("Idle", 1.6f)]
    [InlineData("Idle", 3)]
    [InlineData("Talk1", 0)]
    [InlineData("Talk2", 0)]
    [InlineData("Talk3", 0)]
    [InlineData("Talk4", 0)]
    public void A_held_weapon_stays_between_ground_and_chin(string state, float speed)
    {
        var figure = Template.Instantiate(People.Scout());
        var animator = figure.Get<Animator>()!;
        var muzzle = figure.Transform.Find("Hips/Chest/RightArm/RightElbow/RightHand/WeaponFirePivot")!;
        animator.SetFloat("MoveY", speed);
        animator.Play(state);
        for (var i = 0; i < 75; i++)
        {
            animator.Evaluate(0.02f);
            Assert.InRange(muzzle.Position.Y, 0.1f, 1.3f);
        }
    }

    [Fact]
    public void The_horde_is_seen_flashes_when_hit_and_fades()
    {
        using var context = new OffscreenContext(160, 120);
        context.Camera.Transform.Position = new(0, 1, -5);
        var sleeper = SleeperTemplates.Make("Walker", new ZombieType { Configuration = new() { WalkSpeed = 0.3f, Speed = 1.5f } });
        using var animations = AnimationBundle.NativeAnimationData.Allocate();
        animations.PackAnimations(sleeper.AnimationBundle!);

        var (whole, half, gone, hit) = (Show(9, 1), Show(9, 0.5f), Show(9, 0), Show(0, 1));
        Expect.More(Lit(whole), 300);
        Assert.InRange(Lit(half) / (float)Lit(whole), 0.35f, 0.65f);
        Assert.Equal(0, Lit(gone));
        Expect.More(hit.Pixels.Sum(pixel => pixel.G), whole.Pixels.Sum(pixel => pixel.G) * 1.5f);
        Assert.Empty(context.Errors);

        static int Lit(DrawnPicture picture) => picture.Count(pixel => pixel.R + pixel.G + pixel.B > 12);

        DrawnPicture Show(float sinceHit, float left)
        {
            var data = new PropertySet();
            data.SetVectorArray("_ZombieData", [new(animations.ResolveFrame(new() { AnimationId = 1 }), sinceHit, left, 0)]);
            Atmosphere.Current =
                new() { AmbientSky = new(0.4f, 0.4f, 0.4f, 1), AmbientEquator = new(0.4f, 0.4f, 0.4f, 1), AmbientGround = new(0.4f, 0.4f, 0.4f, 1) };
            Draw.Mesh(sleeper.AnimationBundle!.BakedMeshes[0], 0, sleeper.Renderer!.Material!, Matrix.Identity, data);
            return context.Render();
        }
    }

    [Fact]
    public void A_hidden_person_shows_in_one_colour_through_things_and_not_through_other_people()
    {
        using var context = new OffscreenContext(160, 120);
        context.Camera.Transform.Position = new(0, 0.9f, -7);
        var person = People.Hero();
        UnitFigure.ShowThroughAll(UnitFigure.Fit(context.Scene.Add("Hidden"), person));
        var wall = context.Scene.Add("Before him");
        wall.Part("Wall", new ModelMaker().With(Paint.White).Box(default, new(9, 9, 0.1f)), new(0, 0, -3));
        Step();
        var hidden = context.Render();
        var shade = hidden[80, 72];
        Assert.InRange(hidden.Count(pixel => pixel == shade), 150, 2_000);
        Assert.Equal(0, hidden.Count(pixel => pixel.B > pixel.R * 2 && pixel != shade));

        wall.Destroy();
        var comrade = Template.Instantiate(People.Scout());
        comrade.Transform.Position = new(0, 0, -3);
        Step();
        Assert.Equal(0, context.Render().Count(pixel => pixel == shade));
        Assert.Empty(context.Errors);
    }

    /// <summary>Leaves a picture of all figures, as they are seen by day.</summary>
    [Fact]
    public void All_figures_are_in_the_gallery()
    {
        using var context = new OffscreenContext(1200, 700);
        context.Camera.Clear = ClearMode.Sky;
        context.Camera.FieldOfView = 38;
        context.Camera.Transform.Position = new(0, 22, -24);
        context.Camera.Transform.Rotation = Turn.Euler(40, 0, 0);
        context.Scene.Add("sun").Add<Light>().Transform.Rotation = Turn.Euler(45, -40, 0);
        SceneObject[][] rows =
        [
            [Bosses.Gardener(), Bosses.Postman(), Bosses.Roadmender(), Bosses.Ferryman(), Bosses.Bellringer(), Bosses.NightWatch()],
            [Sleepers.Walker(1), Sleepers.Walker(2), Sleepers.Runner(1), Sleepers.Bloomer(1), Sleepers.Crawler(1), Sleepers.Brute(1), Sleepers.Husk(1)],
            [People.Hero(), People.Soldier(), People.Scout(), People.Engineer(), People.Medic(), People.Keeper(), People.Pedlar()],
        ];
        for (var row = 0; row < rows.Length; row++)
            for (var i = 0; i < rows[row].Length; i++)
            {
                var figure = Template.Instantiate(rows[row][i]);
                figure.Transform.Position = new((i - (rows[row].Length - 1) / 2f) * (row == 0 ? 5 : 3), 0, row == 0 ? 9 : 4 - row * 4.5f);
                figure.Transform.Rotation = Turn.Euler(0, 195, 0);
                figure.Get<Animator>()!.SetFloat("MoveY", row == 2 ? 1.6f : 0.6f);
                figure.Get<Animator>()!.Evaluate(0.3f + i * 0.37f);
            }
        var picture = context.Render();
        picture.Save(Path.Combine(Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "gallery")).FullName, "figures.png"));
        Assert.Empty(context.Errors);
        // The squad and its people wear blue, and are the only blue figures.
        Assert.InRange(picture.Count(pixel => pixel.B > pixel.R * 2 && pixel.B > 90), 500, 40_000);
    }
}

using Kelmora.Engine.Graphics;
using Kelmora.Menus;
using Kelmora.Persistence;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class FiringRangeTests : IDisposable
{
    private readonly SquadWorld _game;
    private readonly Page _page = new();
    private EFiringRange _range = null!;

    public FiringRangeTests()
    {
        _game = new SquadWorld { Extend = Build };
        _game.Start();
        _page.Shooter = _game.Hero;
    }

    public void Dispose() => _game.Dispose();

    private sealed class Page : UIFiringRange
    {
        public ESoldier? Shooter;
        public int Rounds;

        public override ESoldier? Source => Shooter;
        public override void NotifyComplete() => Rounds++;
    }

    private void Build(World world)
    {
        var place = new SceneObject("Range", world.SceneObject);
        place.Transform.Position = SquadWorld.Middle + new Vector3(3, 0, 0);
        _range = place.Add<EFiringRange>();
        _range.StandPivot = _range.InteractPoint = place.Transform;
        _range.Leaderboard = new Leaderboard { MultiplierBase = 1000 };
        for (var i = 0; i < 3; i++)
        {
            var dummy = new SceneObject("Dummy", place);
            dummy.Transform.LocalPosition = new(i * 2 - 2, 0, 8);
            _range.Dummies.Add((EFiringRangeItem)dummy.Add(new EFiringRangeItem { Visuals = new SceneObject("Figure", dummy).Transform }));
        }
        world.StaticEntities!.StaticEntities = [.. world.StaticEntities.StaticEntities, _range];
    }

    [Theory]
    [InlineData(0.8f, 0, 1)]
    [InlineData(0.4f, 1, 0.25f)]
    [InlineData(-1, 0, 0)]
    public void High_and_fast_hits_count_most(float height, float seconds, float score) =>
        Assert.Equal(score, EFiringRange.Score(height, 1, seconds), 3);

    [Fact]
    public void Ten_hits_make_a_round_and_the_best_score_is_kept()
    {
        _range.RegisterActivation(_page, true);
        _range.BeginRound();
        var shots = (SE_Bullets)new SceneObject("Shots").Add<SE_Bullets>().RequireMutableInstance(_game.World);
        // A dummy that is shot before the round falls, and does not count.
        _range.InterceptHit(shots, 0, new ShootHit(_range.Dummies[1], default, 1, 1));
        Assert.Equal(EFiringRangeItem.States.Sunken, _range.Dummies[1].State.Value);
        for (var hits = 0; hits < 10; hits++)
        {
            _game.Game.RunUntil(() => _range.Dummies.Any(dummy => dummy.State == EFiringRangeItem.States.Risen));
            var risen = _range.Dummies.Single(dummy => dummy.State == EFiringRangeItem.States.Risen);
            var top = risen.Transform.Position + Vector3.UnitY;
            // The shot goes on past the place that it hits, as a beam does.
            var shot = shots.BeginEffect(new MuzzlePose(top - Vector3.One, Quaternion.Identity), top, _range);
            // The second hit finds a dummy that sinks already, and scores nothing.
            _range.InterceptHit(shots, 0, new ShootHit(risen, top, 1, 1));
            _range.InterceptHit(shots, 0, new ShootHit(risen, top, 1, 1));
            shots.Remove(shot);
        }
        _game.Game.RunUntil(() => _page.Rounds == 1);
        Assert.Equal(10, _range.Scoring.DivScore);
        Assert.InRange(_range.ScoreHistory.BestScore, 0.99f, 1);
        _range.EndRound();
        Assert.InRange(_range.Leaderboard!.BestLocalScore, 990, 1000);
    }

    [Theory]
    [InlineData(-3, 0.5f)]
    [InlineData(2, 1.8f)]
    public void The_aim_is_where_the_mouse_is(float x, float y)
    {
        var view = new SceneObject("View", _range.StandPivot.SceneObject);
        view.Transform.LocalPosition = new(0.7f, 2, -0.5f);
        _range.Camera = view.Add<Camera>();
        var place = _range.StandPivot.PointToWorld(new(x, y, 8));
        _range.InputAim(_range.Camera.WorldToScreen(place).AsVector2());
        Assert.InRange(Vector3.Distance(place, _range.Aim), 0, 0.01f);
    }

    [Fact]
    public void Helpers_and_heroes_of_other_players_are_aside_while_the_page_is_open()
    {
        var heroes = _game.World.MPNPCSystem ??= _game.World.SceneObject.Add<MPNPCSystem>();
        heroes.HeroTemplate = new SceneObject("Hero").Add<EMPNPC>();
        SceneObject[] others = [heroes.SpawnHero(new NetHero())!.SceneObject, new("Drone", _game.World.SceneObject)];
        others[1].Add<PassiveUpgrade>();
        foreach (var isOpen in (bool[])[true, false])
        {
            _range.RegisterActivation(_page, isOpen);
            Assert.All(others, other => Assert.Equal(!isOpen, other.Active));
        }
    }

    [Fact]
    public void Closing_the_page_ends_the_round_and_the_dummies_settle()
    {
        _range.RegisterActivation(_page, true);
        _range.InputRotation(100, -100);
        Assert.Equal(_range.StandPivot.PointToWorld(new(4, 0, 8)), _range.Aim);
        _range.BeginRound();
        _game.Run(6);
        Assert.Single(_range.Dummies, dummy => dummy.State == EFiringRangeItem.States.Risen);
        Assert.Equal(2, _range.Dummies.Count(dummy => dummy.Visuals.LocalPosition.Y < -0.9f));

        _range.RegisterActivation(_page, false);
        _game.Run(4);
        Assert.False(_range.IsRoundActive);
        Assert.Null(_range.Session);
        Assert.All(_range.Dummies,
            dummy => Assert.Equal((EFiringRangeItem.States.Idle, 0), (dummy.State.Value, MathF.Round(dummy.Visuals.LocalPosition.Y, 2))));
        Assert.Equal(0, _page.Rounds);
    }
}

using System.Collections;
using System.Reflection;
using Kelmora.Bases;
using Kelmora.Store;
using Kelmora.Tests.Bases;
using Kelmora.WorldLogic;
using static Kelmora.Bases.BaseSegment.Modes;

namespace Kelmora.Tests.WorldLogic;

public sealed class ConditionTests
{
    private static readonly VariablesFilter Home = new() { Values = new("Home") };

    /// <summary>A condition that doesn't hold at first, an action that makes it hold, and one that ends that.</summary>
    private sealed record Case(Func<BaseWorld, WorldCondition> Make, Action<BaseWorld> Begin, Action<BaseWorld> End);

    private static readonly Dictionary<string, Case> Cases = new()
    {
        ["state"] = new(_ => new WC_BaseState { Filter = Home }, Light, Darken),
        ["level"] = new(_ => new WC_BaseLevel { Filter = Home, MinLevel = 2 }, world => world.Base.SetLevel(2), world => world.Base.SetLevel(1)),
        ["money"] = new(world => new WC_ValueGEqual { Statistic = Money(world), Value = 600 }, world => Pay(world, 100), world => Pay(world, -100)),
        ["bases"] = new(_ => new WC_ValueGEqual { Statistic = new WV_BaseCount(), Value = 1 }, Light, Darken),
        ["highest"] = new(_ => new WC_ValueGEqual { Statistic = new WV_BaseLevelMax { Filter = Home }, Value = 2 },
            world => world.Base.SetLevel(2), world => world.Base.SetLevel(0)),
        ["count"] = new(_ => new WC_VariableCount { Filter = Home, Count = 2 }, world => Tag(world, true), world => Tag(world, false)),
        ["not"] = new(_ => new WC_Not { Condition = new WC_BaseState { Filter = Home, States = BaseSegment.ModesFlags.Disabled } }, Light, Darken),
        ["and"] = new(world => new WC_And { Conditions = [new WC_BaseState { Filter = Home }, new WC_ValueGEqual { Statistic = Money(world), Value = 600 }] },
            world =>
            {
                Light(world);
                Pay(world, 100);
            }, Darken),
        ["or"] = new(world => new WC_Or { Conditions = [new WC_BaseState { Filter = Home }, new WC_ValueGEqual { Statistic = Money(world), Value = 600 }] },
            Light, Darken),
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_condition_tells_when_to_ask_again_and_follows_nothing_without_a_listener(string name)
    {
        using var world = Start();
        var (make, begin, end) = Cases[name];
        var condition = make(world);
        var before = CountFollowers(world);
        Assert.False(condition.GetResult(world.World));
        Assert.Equal(before, CountFollowers(world));

        var told = 0;
        condition.OnResultChanged += Hear;
        Expect.More(CountFollowers(world), before);
        foreach (var (change, holds) in new[] { (begin, true), (end, false), (begin, true), (end, false) })
        {
            told = 0;
            change(world);
            world.Game.Step();
            Assert.InRange(told, 1, 4);
            Assert.Equal(holds, (bool)condition.GetResult(world.World));
        }
        condition.OnResultChanged -= Hear;
        Assert.Equal(before, CountFollowers(world));

        begin(world);
        world.Game.Step();
        Assert.True(condition.GetResult(world.World));

        void Hear(WorldCondition source) => told++;
    }

    [Fact]
    public void A_condition_listens_only_to_what_can_change_its_answer()
    {
        using var world = Start();
        var (first, second, third) = (new Probe { Value = true }, new Probe(), new Probe());
        var and = new WC_And { Conditions = [first, second, third] };
        and.OnResultChanged += Ignore;
        Assert.Equal((true, true, false), (first.HasListeners, second.HasListeners, third.HasListeners));
        second.Value = third.Value = true;
        Assert.True(and.GetResult(world.World));
        Assert.True(third.HasListeners);
        and.OnResultChanged -= Ignore;
        Assert.False(first.HasListeners || second.HasListeners || third.HasListeners);

        var or = new WC_Or { Conditions = [first, second, third] };
        or.OnResultChanged += Ignore;
        Assert.Equal((false, false, true), (first.HasListeners, second.HasListeners, third.HasListeners));
        first.Value = second.Value = third.Value = false;
        Assert.False(or.GetResult(world.World));
        Assert.True(first.HasListeners && second.HasListeners && third.HasListeners);

        static void Ignore(WorldCondition source) { }
    }

    [Fact]
    public void A_delay_runs_only_while_its_condition_holds()
    {
        using var world = Start();
        var probe = new Probe { Value = true };
        var delay = new WC_Delay { Condition = probe };
        Assert.False(delay.GetResult(world.World));
        world.Game.Run(0.9);
        Assert.False(delay.GetResult(world.World));
        world.Game.Run(0.2);
        Assert.True(delay.GetResult(world.World));
        probe.Value = false;
        Assert.False(delay.GetResult(world.World));
        probe.Value = true;
        Assert.False(delay.GetResult(world.World));
    }

    [Theory]
    [InlineData(WC_ValueGEqual.CompareFunction.Less, 1, 2, true)]
    [InlineData(WC_ValueGEqual.CompareFunction.LessEqual, 2, 2, true)]
    [InlineData(WC_ValueGEqual.CompareFunction.NotEqual, 2, 2, false)]
    [InlineData(WC_ValueGEqual.CompareFunction.BitMaskAny, 5, 2, false)]
    [InlineData(WC_ValueGEqual.CompareFunction.BitMaskAny, 5, 6, true)]
    [InlineData(WC_ValueGEqual.CompareFunction.BitMaskAll, 5, 6, false)]
    [InlineData(WC_ValueGEqual.CompareFunction.BitMaskAll, 7, 6, true)]
    [InlineData(WC_ValueGEqual.CompareFunction.BitMaskAll, 0, 0, true)]
    public void Numbers_are_compared(WC_ValueGEqual.CompareFunction comparison, int statistic, int value, bool holds) =>
        Assert.Equal(holds, new WC_ValueGEqual { Comparison = comparison, Value = value }.GetResultBool(statistic));

    private static BaseWorld Start()
    {
        var world = new BaseWorld(Disabled, Disabled);
        world.Prepare = bases =>
        {
            bases[0].Configuration.Label = "Home";
            var owner = bases[0].SceneObject.GetAbove<World>()!;
            owner.VariablesSystem = new SceneObject("Tags", owner.SceneObject).Add<VariablesSystem>();
        };
        return world.Start();
    }

    private static void Light(BaseWorld world) => world.Base.SetMode(Activated);
    private static void Darken(BaseWorld world) => world.Base.SetMode(Disabled);
    private static WV_ResourceAmount Money(BaseWorld world) => new() { Currency = world.Game.Coins.Currency };
    private static void Pay(BaseWorld world, double amount) => world.Play.Deliver(new ResourceSet(world.Game.Coins.Currency, amount));

    private static void Tag(BaseWorld world, bool enable) =>
        world.World.VariablesSystem!.RegisterTags(world.Bases[1], ["Home"], enable, deregisterIfEmpty: false);

    /// <summary>Counts the listeners of everything that conditions depend on.</summary>
    private static int CountFollowers(BaseWorld world)
    {
        var updates = Read(world.Play.OnUpdate, "_calls")!;
        return new[] { world.Base, world.World.BaseSegmentSystem!, world.World.VariablesSystem!, updates }.Sum(source => Fields(source.GetType())
            .Where(field => field.Name is "_modeListeners" or "_filterBindings" or "_entries" || field.FieldType.IsSubclassOf(typeof(Delegate)))
            .Sum(field => field.GetValue(source) switch
            {
                Delegate listeners => listeners.GetInvocationList().Length,
                // Bases are in the list too, while their lamps change.
                List<(int, IUpdatable)> updated => updated.Count(each => each.Item2 is WorldValue),
                ICollection list => list.Count,
                _ => 0,
            }));

        static object? Read(object source, string field) => Fields(source.GetType()).First(each => each.Name == field).GetValue(source);
        static FieldInfo[] Fields(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public);
    }

    private sealed class Probe : WorldCondition
    {
        public bool Value;

        public override Result GetResult(World world) => Value;

        protected override void BindListener(bool enable) { }
    }
}

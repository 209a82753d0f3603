using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Zombies;

/// <summary>
/// What each zombie is playing, and which zombies the camera sees. Zombies have no objects of their own: renderers draw
/// them from these lists.
/// </summary>
public partial class ZVisualsSystem : SystemBase, ISystemPresetable
{
    private const float FadeIn = -1;

    // How far a zombie may reach around its middle, for the test whether it is in view.
    private const float Slack = -1;
    private static readonly Vector3 Extents = new(1, 2, 1);

    /// <summary>The animations of all kinds.</summary>
    [NotAuthored] public AnimationBundle.NativeAnimationData AnimationData;

    /// <summary>What each zombie plays, by record index.</summary>
    [NotAuthored] public NativeList<AnimationBundle.AnimationState> ZombieAnimStates;

    /// <summary>The record indices that were in view after the last frame, in ascending order.</summary>
    [NotAuthored] public NativeList<int> VisibleZombies;

    private readonly Dictionary<AnimationBundle, int> _animationOffsets = new(ReferenceEqualityComparer.Instance);

    private uint _shownTick;

    public ZSystem? ZombieSystem { get; private set; }

    public VisualReference GetVisualsInstance(int index) => new(this, index);

    protected override void OnCreate()
    {
        base.OnCreate();
        ZombieAnimStates.Allocate(512);
        VisibleZombies.Allocate(256);
        AnimationData = AnimationBundle.NativeAnimationData.Allocate();
        ZombieSystem = GetAbove<ZSystem>() ?? World?.ZombieSystem;
        if (ZombieSystem is not null)
            ZombieSystem.OnZombieRegistered += Zombie_Registered;
    }

    protected override void OnDispose()
    {
        if (ZombieSystem is not null)
            ZombieSystem.OnZombieRegistered -= Zombie_Registered;
        AnimationData.Dispose();
        VisibleZombies.SafeDispose();
        ZombieAnimStates.SafeDispose();
    }

    /// <summary>Finds the zombies in view, and advances the animations that are seen or needed.</summary>
    public virtual void Present(in WorldTime time)
    {
        if (ZombieSystem is null || CameraManager.FindMainCamera() is not { } camera)
            return;
        var view = new Frustum4(camera);
        // While the world stands still, its last step is shown again and again, and animations must not advance.
        var seconds = time.Tick == _shownTick ? 0 : time.Watched.DeltaTime;
        _shownTick = time.Tick;
        var zombies = ZombieSystem.Zombies.AsSpan();
        var states = ZombieAnimStates.AsSpan();
        VisibleZombies.Clear();
        for (var i = 0; i < zombies.Length; i++)
        {
            ref var zombie = ref zombies[i];
            if (zombie.IsFree)
                continue;
            var middle = zombie.Position + Vector3.UnitY;
            var isVisible = view.GetVisibility(middle) > Slack && view.GetIsVisible(middle, Extents);
            var flags = zombie.Flags & ~(ZombieFlags.Visible | ZombieFlags.LOSVisible);
            if (isVisible)
            {
                VisibleZombies.Add(i);
                flags |= ZombieFlags.Visible;
            }
            zombie.Flags = flags;
            if ((flags & (ZombieFlags.Visible | ZombieFlags.RequireAnimFrames)) != 0 && AnimationData.Animations.Length > 0)
                states[i].Update(seconds, AnimationData.Animations);
        }
    }

    private void Zombie_Registered(int index, bool enable)
    {
        if (!enable)
            return;
        while (ZombieAnimStates.Length <= index)
            ZombieAnimStates.Add(default);
        var bundle = ZombieSystem!.GetZombieTemplate(index)?.AnimationBundle;
        ZombieAnimStates[index] = new AnimationBundle.AnimationState { AnimationOffset = bundle is null ? 0 : GetOffset(bundle) };
    }

    private int GetOffset(AnimationBundle bundle)
    {
        if (!_animationOffsets.TryGetValue(bundle, out var offset))
            _animationOffsets[bundle] = offset = AnimationData.PackAnimations(bundle);
        return offset;
    }
}

using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Trees that burn down one after another, and can grow back. Each child of this object is a tree.</summary>
public sealed class ForestFire : Component, IUpdatable
{
    private const float BurnSeconds = 3;
    private const float ShortestGap = 0.1f, LongestGap = 0.4f;

    public ParticleSystem? Fire;

    /// <summary>Seconds until the first tree catches fire.</summary>
    public float Delay;

    private readonly List<Instance> _instances = [];
    private TimedEvent _visible;
    private Updatables.Reference _updateBinding;

    /// <param name="Item">The tree.</param>
    /// <param name="System">The fire of the tree; null until it burns.</param>
    private readonly record struct Instance(Transform Item, ParticleSystem? System);

    public bool Visible => _visible.IsSet;

    /// <summary>Burns the trees down (false), or restores them at once (true).</summary>
    public void SetVisible(bool visible)
    {
        // The trees can't burn a second time before they have been restored.
        if (!visible && _instances.Count > 0)
            return;
        _visible.Set(visible);
        if (visible)
        {
            GrowBack();
            return;
        }
        for (var i = 0; i < Transform.ChildCount; i++)
            _instances.Add(new(Transform[i], null));
        if (!_updateBinding.IsValid && Game.Instance is { Play: { } play })
            _updateBinding = play.OnLateUpdate.Register(0, this);
    }

    public void OnUpdate()
    {
        var time = _visible.TimeSinceEvent - Delay;
        // A fixed seed, so that the gaps between the trees are the same in every frame.
        var chance = (uint)SceneObject.InstanceId;
        var isPending = false;
        for (var i = 0; i < _instances.Count; i++)
        {
            isPending |= Burn(i, time);
            chance = chance * 1664525 + 1013904223;
            time -= ShortestGap + (LongestGap - ShortestGap) * (chance >> 8) / (1 << 24);
        }
        if (!isPending)
            _updateBinding.Dispose();
    }

    protected override void OnDestroy() => _updateBinding.Dispose();

    /// <summary>Moves the fire of one tree on. False once the tree has burnt down.</summary>
    private bool Burn(int index, float time)
    {
        var (tree, fire) = _instances[index];
        if (!tree.SceneObject.IsAlive())
            return false;
        if (time > BurnSeconds)
        {
            if (fire.IsAlive())
                fire.SetEnabled(false, playOnEnable: false, recursive: true);
            tree.SceneObject.Active = false;
            return false;
        }
        if (time > 0 && fire is null && Fire is not null)
        {
            fire = Template.Instantiate(Fire, SceneObject);
            fire.Transform.Position = tree.Position;
            _instances[index] = new(tree, fire);
        }
        return true;
    }

    private void GrowBack()
    {
        foreach (var (tree, fire) in _instances)
        {
            if (tree.SceneObject.IsAlive())
                tree.SceneObject.Active = true;
            if (fire.IsAlive())
                fire.SceneObject.Destroy();
        }
        _instances.Clear();
    }
}

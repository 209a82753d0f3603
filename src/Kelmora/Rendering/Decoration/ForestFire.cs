using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Trees that can burn down, one after another, and grow back. Every child of its object is one.</summary>
public sealed class ForestFire : Component, IUpdatable
{
    private const float BurnSeconds = 3;
    private const float ShortestGap = 0.1f, LongestGap = 0.4f;

    public ParticleSystem? Fire;

    /// <summary>Seconds until the first one catches fire.</summary>
    public float Delay;

    private readonly List<Instance> _instances = [];
    private TimedEvent _visible;
    private Updatables.Reference _updateBinding;

    /// <param name="Item">A tree.</param>
    /// <param name="System">Its fire, once it burns.</param>
    private readonly record struct Instance(Transform Item, ParticleSystem? System);

    public bool Visible => _visible.IsSet;

    /// <summary>Burns the trees down, or lets them stand again at once.</summary>
    public void SetVisible(bool visible)
    {
        // What burns, or has burnt, cannot burn again.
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
        // The same gaps in every frame.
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

    /// <summary>False once the tree has burnt down.</summary>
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

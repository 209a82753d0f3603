/*
 * Lends out number displays and keeps them from overlapping. A display from Allocate calls Show
 * when it begins, which moves older ones up, and comes back through Return once its time is over.
 */
using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>A pool of numbers. Belongs at the origin of the world.</summary>
public sealed class NumberDisplayPool : Component
{
    public NumberDisplay NumberDisplayTemplate = null!;

    private readonly List<NumberDisplay> _instances = [];
    private readonly List<NumberDisplay> _shown = [];

    public NumberDisplay Allocate()
    {
        // Idle displays that were destroyed meanwhile are dropped here.
        while (_instances.Count > 0)
        {
            var idle = _instances[^1];
            _instances.RemoveAt(_instances.Count - 1);
            if (idle.IsAlive())
                return idle;
        }
        var display = NumberDisplayTemplate.Instantiate(Transform, enable: true);
        display.Initialise(this);
        return display;
    }

    public void Return(NumberDisplay display)
    {
        display.SceneObject.Active = false;
        display.Transform.SetParent(Transform, keepWorldPlace: false);
        _instances.Add(display);
        _shown.Remove(display);
    }

    /// <summary>Shows a number, and pushes those up that are in its place.</summary>
    internal void Show(NumberDisplay display)
    {
        // A display that begins again while shown would otherwise be listed twice.
        _shown.Remove(display);
        PushOthers(display);
        _shown.Add(display);
    }

    /// <summary>
    /// A pushed number may now cover others, so it pushes in turn. The recursion ends because
    /// MakeWay refuses after a fixed number of pushes.
    /// </summary>
    private void PushOthers(NumberDisplay display)
    {
        foreach (var other in _shown)
            if (!ReferenceEquals(other, display) && other.MakeWay(display))
                PushOthers(other);
    }

    protected override void OnCreate() => NumberDisplayTemplate.SceneObject.Active = false;
}

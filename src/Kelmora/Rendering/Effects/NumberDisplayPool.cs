using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>Keeps the numbers that are not on show. Stands at the world's origin.</summary>
public sealed class NumberDisplayPool : Component
{
    public NumberDisplay NumberDisplayTemplate = null!;

    private readonly List<NumberDisplay> _instances = [];

    public NumberDisplay Allocate()
    {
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
    }

    protected override void OnCreate() => NumberDisplayTemplate.SceneObject.Active = false;
}

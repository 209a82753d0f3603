namespace Kelmora.Engine.Interface;

/// <summary>Cuts off what lies outside its rectangle, to see and to hit, for everything below its object.</summary>
public sealed class RectMask : Component
{
    protected override void OnEnable() => PageChanges.Count++;
    protected override void OnDisable() => PageChanges.Count++;
}

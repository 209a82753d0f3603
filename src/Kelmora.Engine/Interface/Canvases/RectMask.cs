namespace Kelmora.Engine.Interface;

/// <summary>
/// Hides everything below its object that lies outside its rectangle; the pointer can't hit it there either.
/// </summary>
public sealed class RectMask : Component
{
    protected override void OnEnable() => PageChanges.Count++;
    protected override void OnDisable() => PageChanges.Count++;
}

namespace Kelmora.Engine.Sound;

/// <summary>
/// The player's ears in the world. While there is no live one, only sounds without a place are heard.
/// </summary>
public sealed class AudioListener : Component
{
    protected override void OnEnable() => Audio.Listeners.Add(this);
    protected override void OnDisable() => Audio.Listeners.Remove(this);
}

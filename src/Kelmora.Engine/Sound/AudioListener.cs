namespace Kelmora.Engine.Sound;

/// <summary>The player's ears in the world. Without a live one only sounds that have no place are heard.</summary>
public sealed class AudioListener : Component
{
    protected override void OnEnable() => Audio.Listeners.Add(this);
    protected override void OnDisable() => Audio.Listeners.Remove(this);
}

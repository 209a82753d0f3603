using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Knows which part of the screen its panels leave free for a base.</summary>
public interface IBaseSafeArea
{
    RectTransform? SafeArea { get; }
}

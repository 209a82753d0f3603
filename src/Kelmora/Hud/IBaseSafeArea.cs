using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Knows the part of the screen that its panels leave free for a base.</summary>
public interface IBaseSafeArea
{
    RectTransform? SafeArea { get; }
}

using Kelmora.Engine.Interface;

namespace Kelmora.Menus;

/// <summary>A task that another player wants to have done.</summary>
public sealed record Quest(string Name, Sprite? Icon, int Level);

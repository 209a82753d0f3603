using Kelmora.Engine.Interface;

namespace Kelmora.Menus;

/// <summary>Something that others would like to have done.</summary>
public sealed record Quest(string Name, Sprite? Icon, int Level);

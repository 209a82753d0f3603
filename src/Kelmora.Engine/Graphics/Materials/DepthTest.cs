namespace Kelmora.Engine.Graphics;

/// <summary>Which pixels are drawn, by comparison with the depth that is already there.</summary>
public enum DepthTest { Nearer, Equal, Farther, Always }

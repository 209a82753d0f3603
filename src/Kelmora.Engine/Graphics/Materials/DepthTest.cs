namespace Kelmora.Engine.Graphics;

/// <summary>Which pixels pass against the depth that is already there.</summary>
public enum DepthTest { Nearer, Equal, Farther, Always }

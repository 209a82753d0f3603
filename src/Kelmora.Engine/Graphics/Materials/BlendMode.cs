namespace Kelmora.Engine.Graphics;

/// <summary>How a pixel meets what is already there.</summary>
public enum BlendMode { None, Alpha, Premultiplied, Add, Multiply }

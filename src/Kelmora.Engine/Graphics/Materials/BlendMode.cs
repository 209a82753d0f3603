namespace Kelmora.Engine.Graphics;

/// <summary>How a drawn pixel is mixed with the one that is already there.</summary>
public enum BlendMode { None, Alpha, Premultiplied, Add, Multiply }
